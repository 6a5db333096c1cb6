/*
 * Runs the loading helpers in rendered pages. One test plays the server through a subject, to fail
 * a request and answer its retry; the other leaves it to the real layout when a list asks for
 * more, so its pixel heights matter.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { defer, Subject } from 'rxjs';
import { page } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { ListEndComponent } from './list-end.component';
import { LoadStateComponent } from './load-state.component';
import { Loading } from './loading';

describe('Loading', () => {
  it('offers another try after a failure, and says when there is nothing', async () => {
    let reply$ = new Subject<string[]>();
    @Component({
      imports: [LoadStateComponent],
      template:
        '<zen-base-load-state [loading]="rows" [isEmpty]="!rows.value()?.length">Nothing</zen-base-load-state>',
    })
    class PageComponent {
      /**
       * Each subscription puts a new subject in `reply$`, as one that has failed can't emit again;
       * the retry gets the second.
       */
      readonly rows = new Loading(defer(() => (reply$ = new Subject())));
    }
    TestBed.inject(TranslateService).use('en');
    await TestBed.createComponent(PageComponent).whenStable();
    expect(page.getByText('Nothing').query()).toBeNull();

    reply$.error(new Error());
    await page.getByRole('button', { name: 'Refresh' }).click();
    reply$.next([]);

    await expect.element(page.getByText('Nothing')).toBeVisible();
  });

  it('asks for pages until the end of the list is far away, and again near it', async () => {
    @Component({
      imports: [ListEndComponent],
      template: `
        <div [style.height.px]="pages() * 200"></div>
        <zen-base-list-end [count]="pages()" (reached)="pages.set(pages() + 1)" />
      `,
      styles: ':host { display: block; height: 100px; overflow: auto; }',
    })
    class ListComponent {
      readonly pages = signal(1);
    }
    const { componentInstance: list, nativeElement } = TestBed.createComponent(ListComponent) as {
      componentInstance: ListComponent;
      nativeElement: HTMLElement;
    };
    // The end is near within 100 + 350 = 450 pixels: 200 and 400 are, 600 isn't.
    await expect.poll(list.pages).toBe(3);

    nativeElement.scrollTop = 200;

    // Scrolled by 200, the limit is 650, so 600 is near again and 800 isn't.
    await expect.poll(list.pages).toBe(4);
  });
});

import { DestroyRef, effect, inject, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { NavigationService } from '@core/navigation/navigation.service';
import { Place } from '@core/place';
import { SettingsService } from '@core/settings/settings.service';
import { HeaderData } from '../../frame/header/header.model';
import { HeaderService } from '../../frame/header/header.service';
import { ModalService } from '../../frame/overlay/modal.service';
import { HeldPageService } from '../held-page.service';

// Each is called once, in a constructor. It follows the signals that its function reads, and takes
// back what it set when the function gives nothing or the component ends.

/** The title and the way back. Its texts are markup: typed ones go through `escapeMarkup`. */
export function showTitle(headerData: () => HeaderData | null | undefined): void {
  hold(inject(HeaderService).headerData$, headerData);
}

export function showBackground(color: () => string | null | undefined): void {
  hold(inject(SettingsService).pageBackground$, color);
}

export function hideNavigation(isHidden: () => boolean = () => true): void {
  hold(inject(NavigationService).hidden$, isHidden);
}

/** Keeps the buttons under the page from being tapped, while what they would send isn't whole. */
export function pauseButtons(isPaused: () => boolean): void {
  hold(inject(NavigationService).contentsPaused$, isPaused);
}

/** Keeps the page's content from input that would be lost, while the page saves what it holds. */
export function holdPage(isHeld: () => boolean): void {
  hold(inject(HeldPageService).held$, isHeld);
}

/**
 * The dark layer behind a sheet or menu. `close` hears of every tap on it, also while it is shown for
 * something else; without it, a tap does nothing.
 */
export function showBackdrop(isShown: () => boolean, close?: () => void): void {
  const { modalActive$, modalClicked$ } = inject(ModalService);
  hold(modalActive$, isShown);
  modalClicked$.pipe(takeUntilDestroyed()).subscribe(close);
}

function hold<T>(place$: Place<T>, source: () => T | null | undefined): void {
  const claim = place$.claim();
  effect(() => {
    const value = source();
    untracked(() => (value ? claim.set(value) : claim.release()));
  });
  inject(DestroyRef).onDestroy(() => claim.release());
}

/*
 * Puts small widgets side by side in two host components and hands each host to itLooksRight under
 * a name of its own. One host gathers inline widgets with differing inputs, the other the
 * placeholders of a page without content. The inputs are fixed in the templates, so the hosts need
 * no server and no interaction.
 */
import { Component } from '@angular/core';

import { itLooksRight } from '@testing/gallery';
import { LikeComponent } from './like/like.component';
import { UserParticipationAnalysisComponent } from './people/user-participation-analysis/user-participation-analysis.component';
import { InfoBoxComponent } from './status/info-box/info-box.component';
import { LoadingItemComponent } from './status/loading-item/loading-item.component';
import { NoContentComponent } from './status/no-content/no-content.component';
import { SpinnerComponent } from './status/spinner/spinner.component';

/**
 * The second spinner is white, since dark is left out, and needs the coloured background of its
 * class to be seen. The info boxes cover an open one, one that starts folded, one with the error
 * style and one whose null header leaves it without a heading to fold it by.
 */
@Component({
  selector: 'zen-small-widgets-gallery',
  imports: [
    InfoBoxComponent,
    LikeComponent,
    LoadingItemComponent,
    SpinnerComponent,
    UserParticipationAnalysisComponent,
  ],
  template: `
    <div class="line">
      <zen-base-spinner [dark]="true" />
      <zen-base-spinner class="on-colour" />
      <zen-base-loading-item />
      <zen-base-like />
      <zen-base-like [count]="12" [disabled]="true" />
      <zen-base-like color="#c8553d" [count]="3" [highlight]="true" />
      <zen-base-like color="#c8553d" [count]="128" [highlight]="true" />
    </div>
    <zen-base-info-box
      >Events of hidden timelines are no longer shown under “All”.</zen-base-info-box
    >
    <zen-base-info-box header="Permissions" [showContent]="false">Folded away</zen-base-info-box>
    <zen-base-info-box header="Not available" [errorStyle]="true">
      The resource is not available on 24.12.2026 and 31.12.2026.
    </zen-base-info-box>
    <zen-base-info-box [header]="null">Without a heading.</zen-base-info-box>
    <zen-base-user-participation-analysis title="Participations" [values]="VALUES" />
  `,
  styles: `
    :host {
      display: grid;
      max-width: 700px;
      margin: auto;
      padding: 20px;
      gap: 16px;
    }
    .line {
      display: flex;
      align-items: center;
      gap: 16px;
    }
    .on-colour {
      background: #2f7d6b;
    }
  `,
})
class SmallWidgetsGalleryComponent {
  /**
   * The bars draw percentage alone and the label is plain text, so the two have to agree by hand:
   * 3/8 is 37.5.
   */
  protected readonly VALUES = [
    { id: 'attending', label: 'Confirmed participation: 3/8', percentage: 37.5 },
    { id: 'absent', label: 'Cancelled participations: 0/8', percentage: 0 },
    { id: 'pending', label: 'Pending feedback: 8/8', percentage: 100 },
  ];
}

/**
 * Two placeholders have positioning set and one hasn't. The padding of 40vh moves what stays in
 * the normal flow down, which leaves the upper part of the screen to the positioned ones.
 */
@Component({
  selector: 'zen-empty-page-gallery',
  imports: [LoadingItemComponent, NoContentComponent],
  template: `
    <zen-base-no-content [positioning]="true">No forms available</zen-base-no-content>
    <zen-base-loading-item [positioning]="true" />
    <zen-base-no-content>
      There are no absences
      <a href="#">Hidden forms →</a>
    </zen-base-no-content>
  `,
  styles: `
    :host {
      display: block;
      padding-top: 40vh;
    }
  `,
})
class EmptyPageGalleryComponent {}

describe('an empty page', () => itLooksRight('empty-page', EmptyPageGalleryComponent));

describe('the small widgets in their states', () =>
  itLooksRight('small-widgets', SmallWidgetsGalleryComponent));

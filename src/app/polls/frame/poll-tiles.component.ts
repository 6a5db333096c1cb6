/*
 * Draws the given actions as a grid of buttons and runs the one that is clicked.
 */
import { Component, input } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';

/**
 * The key also tracks the tile in the template's loop, so it must be unique within a list.
 */
export interface PollTile {
  /** The key of its text. */
  readonly key: string;
  /**
   * The file name without folder and ending: 'edit' loads assets/icons/edit.svg.
   */
  readonly icon: string;
  run(): void;
}

/** Actions as a grid, each an icon above its text. */
@Component({
  selector: 'zen-poll-tiles',
  imports: [TranslatePipe],
  template: `
    @for (tile of tiles(); track tile.key) {
      <button type="button" class="tile" (click)="tile.run()">
        <img class="icon" alt="" [src]="'assets/icons/' + tile.icon + '.svg'" />
        {{ tile.key | translate: 'poll' }}
      </button>
    }
  `,
  styleUrl: './poll-tiles.component.scss',
  host: { '[style.--columns]': 'columns()' },
})
export class PollTilesComponent {
  readonly tiles = input.required<readonly PollTile[]>();
  /**
   * Reaches the stylesheet as the custom property `--columns`.
   */
  readonly columns = input(2);
}

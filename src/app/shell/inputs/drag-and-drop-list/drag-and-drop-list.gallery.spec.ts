/*
 * Renders a filled and an empty list inside one `cdkDropListGroup` and hands the page to
 * `itLooksRight` as "drag-and-drop-lists". The group directive connects the CDK drop lists within
 * it, so neither list has to name the other.
 */
import { CdkDropListGroup } from '@angular/cdk/drag-drop';
import { Component } from '@angular/core';

import { itLooksRight } from '@testing/gallery';
import { DragAndDropListComponent } from './drag-and-drop-list.component';

@Component({
  imports: [CdkDropListGroup, DragAndDropListComponent],
  template: `
    <div style="display: grid; max-width: 700px; gap: 24px; padding: 20px" cdkDropListGroup>
      <zen-base-drag-and-drop-list class="focused" [data]="shown" />
      <zen-base-drag-and-drop-list [data]="hidden" />
    </div>
  `,
})
class DragAndDropListsComponent {
  protected readonly shown = [
    'Company events',
    'Training courses of all departments, with those of our partners in the whole region',
    'Birthdays',
    'Meeting rooms',
  ];
  protected readonly hidden: string[] = [];
}

describe('The drag-and-drop lists', () =>
  itLooksRight('drag-and-drop-lists', DragAndDropListsComponent));

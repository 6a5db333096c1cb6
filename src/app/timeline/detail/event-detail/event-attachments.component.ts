/*
 * Turns the link lists of an event into titled sections and renders one attachment list for each
 * that has entries. The selection is a plain function, so that the event detail can ask whether
 * there is anything to show without rendering this component.
 */
import { Component, computed, input } from '@angular/core';

import '@attachments/attachments.texts';
import { AttachmentListComponent } from '@attachments/display/attachment-list/attachment-list.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { DEFAULT_COLOR } from '../../timeline.constants';
import { EventRecord } from '../../timeline.model';

/** The lists of an event that aren't empty, each with the key of its title. */
export function attachmentListsOf({ files, documents, forms, polls, timeslots }: EventRecord) {
  // The order here is the order on the page. Titles are translation keys and also track the rows
  // of the template, so they must differ from each other. A missing list is dropped like an empty
  // one.
  return [
    { title: 'files', links: files },
    { title: 'link_docs', links: documents },
    { title: 'link_forms', links: forms },
    { title: 'link_polls', links: polls },
    { title: 'link_timeslots', links: timeslots },
  ].filter(({ links }) => links?.length);
}

/** The files of an event, and what it points to. */
@Component({
  selector: 'zen-timeline-event-attachments',
  imports: [AttachmentListComponent, TranslatePipe],
  template: `
    @for (list of lists(); track list.title) {
      <zen-base-attachment-list
        [attachments]="list.links"
        [color]="color()"
        [title]="list.title | translate: 'attachments'"
      />
    }
  `,
  styles: `
    @use 'unit' as *;

    :host {
      display: grid;
      align-content: start;
      gap: u(28);
      grid-template-columns: minmax(0, 1fr);
    }
  `,
})
export class EventAttachmentsComponent {
  readonly event = input.required<EventRecord>();
  readonly color = input(DEFAULT_COLOR);

  protected readonly lists = computed(() => attachmentListsOf(this.event()));
}

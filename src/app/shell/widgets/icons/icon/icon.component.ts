/*
 * Looks up a drawing component by icon name and lets NgComponentOutlet create it in place. A new
 * name swaps the component, while a new colour only reaches the present one as an input. No name,
 * or one without a drawing, leaves the element empty.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, computed, input, Type } from '@angular/core';

import {
  AddIconComponent,
  ApproveIconComponent,
  ArrowDownIconComponent,
  ArrowUpIconComponent,
  EditIconComponent,
  EventIconComponent,
  PauseIconComponent,
  PlayIconComponent,
  RecorderIconComponent,
  RemoveIconComponent,
  ResourceIconComponent,
  StopIconComponent,
} from './drawn-icons.component';

/**
 * Keys and values can differ, as in inProgress and 'in-progress'. The drawings are looked up by
 * value.
 */
export const IconName = {
  approved: 'approved',
  add: 'add',
  approvedOutline: 'approved-outline',
  archive: 'archive',
  arrow_up: 'arrow_up',
  arrow_down: 'arrow_down',
  back: 'back',
  chat: 'chat',
  close: 'close',
  create: 'create',
  done: 'done',
  draft: 'draft',
  edit: 'edit',
  file: 'file',
  inProgress: 'in-progress',
  none: 'none',
  pending: 'pending',
  play: 'play',
  pause: 'pause',
  photo: 'photo',
  processed: 'processed',
  published: 'published',
  recorder: 'recorder',
  rejected: 'rejected',
  remove: 'remove',
  review: 'review',
  stop: 'stop',
  unpublished: 'unpublished',
  event: 'event',
  resource: 'resource',
} as const;
/**
 * The union of the values, so 'in-progress' fits and 'inProgress' does not.
 */
export type IconName = (typeof IconName)[keyof typeof IconName];

/** The names that have a drawing; the others draw nothing. */
const DRAWINGS: Partial<Record<IconName, Type<unknown>>> = {
  approved: ApproveIconComponent,
  add: AddIconComponent,
  arrow_up: ArrowUpIconComponent,
  arrow_down: ArrowDownIconComponent,
  edit: EditIconComponent,
  play: PlayIconComponent,
  pause: PauseIconComponent,
  recorder: RecorderIconComponent,
  remove: RemoveIconComponent,
  stop: StopIconComponent,
  event: EventIconComponent,
  resource: ResourceIconComponent,
};

/** Draws an icon by its name, as large as its own element. */
@Component({
  selector: 'zen-base-icon',
  imports: [NgComponentOutlet],
  template: '<ng-container *ngComponentOutlet="drawing(); inputs: { color: color() }" />',
  styles: ':host { display: block; }',
})
export class IconComponent {
  readonly icon = input<IconName | null>();
  /**
   * Passed on to whichever component is drawn, so each one in the table needs an input of this
   * name.
   */
  readonly color = input('white');

  /** The names, for templates that hold a reference to this component. */
  readonly ICONS = IconName;

  /**
   * Null and undefined become 'none', which has no entry. So 'play' gives PlayIconComponent, while
   * 'chat' gives null.
   */
  protected readonly drawing = computed(() => DRAWINGS[this.icon() ?? IconName.none] ?? null);
}

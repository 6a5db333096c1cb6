import { Component, computed, input } from '@angular/core';

/** The states and actions that have a badge. */
export const StateIcon = {
  approved: 'approved',
  approvedOutline: 'approved-outline',
  archive: 'archive',
  arrow_up: 'arrow_up',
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
  photo: 'photo',
  processed: 'processed',
  published: 'published',
  recorder: 'recorder',
  rejected: 'rejected',
  remove: 'remove',
  review: 'review',
  stop: 'stop',
  unpublished: 'unpublished',
  up: 'up',
  info: 'info',
  settings: 'settings',
  export: 'export',
  notifications: 'notifications',
} as const;
export type StateIcon = (typeof StateIcon)[keyof typeof StateIcon];

export const StateIconSize = { default: 'default', small: 'small', big: 'big' } as const;
export type StateIconSize = (typeof StateIconSize)[keyof typeof StateIconSize];

/** The picture inside the badge. States without one are drawn by their style alone. */
const PICTURES: Partial<Record<StateIcon, string>> = {
  approved: 'checkmark',
  'approved-outline': 'checkmark',
  archive: 'archive',
  arrow_up: 'back',
  back: 'back',
  chat: 'chat_outline',
  done: 'checkmark',
  draft: 'clock',
  edit: 'edit_pen',
  'in-progress': 'clock',
  play: 'play',
  processed: 'checkmark_double',
  published: 'publish_outline',
  recorder: 'record',
  remove: 'delete_icon',
  review: 'form_review',
  stop: 'stop',
  unpublished: 'unpublish_outline',
  up: 'back',
  info: 'info-letter',
  settings: 'settings',
  export: 'export_outline',
  notifications: 'bell',
};

/** A round badge that shows a state or an action. It is drawn only: whoever places it names it. */
@Component({
  selector: 'zen-base-state-icon',
  template: '<div aria-hidden="true" [className]="classes()" [style.--picture]="picture()"></div>',
  styleUrl: './state-icon.component.scss',
})
export class StateIconComponent {
  readonly state = input(StateIcon.none, { transform: oneOf(StateIcon, StateIcon.none) });
  readonly size = input(StateIconSize.default, {
    transform: oneOf(StateIconSize, StateIconSize.default),
  });
  readonly pointer = input(false);
  readonly inline = input(false);

  protected readonly classes = computed(() =>
    [
      this.state(),
      'icon',
      this.size(),
      ...(this.pointer() ? ['pointer'] : []),
      ...(this.inline() ? ['inline-div'] : []),
    ].join(' '),
  );
  protected readonly picture = computed(() => {
    const name = PICTURES[this.state()];
    return name ? `url("assets/icons/${name}.svg")` : null;
  });
}

/** Takes the values of a list as they are, and the fallback for any other. */
function oneOf<T>(values: Readonly<Record<string, T>>, fallback: T): (value: unknown) => T {
  const known = new Set<unknown>(Object.values(values));
  return (value) => (known.has(value) ? (value as T) : fallback);
}

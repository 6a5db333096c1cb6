import { Directive } from '@angular/core';

/** A host directive for a component whose view is a `zen-base-pages-panel`: it slides in and out. */
@Directive({
  host: {
    'animate.enter': 'enter-leave-menu-enter',
    'animate.leave': 'enter-leave-menu-leave',
    style: 'position: absolute; inset: 0 0 auto; --panel-position: static',
  },
})
export class SlidingPanelDirective {}

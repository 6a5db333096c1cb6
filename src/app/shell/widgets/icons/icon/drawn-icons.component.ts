/*
 * Draws icons as inline SVG, each a component that takes its colour input and its aria-hidden host
 * attribute from one abstract directive. The templates bind color() as an inline style, so a new
 * colour repaints the shape in place. Solid icons bind fill; line icons set fill to none on the
 * svg and bind stroke instead, so the binding has to match the way the path is drawn. Each icon
 * has its own viewBox, and path numbers mean something only within it.
 */
import { Component, Directive, input } from '@angular/core';

/** An icon that is drawn in place, so that it can take any colour. */
@Directive({ host: { 'aria-hidden': 'true' } })
abstract class DrawnIcon {
  /**
   * White unless bound. The base class carries a directive decorator because Angular needs one to
   * pass an input and host attribute on to subclasses.
   */
  readonly color = input('#fff');
}

/**
 * The corners are control points of curves, so the shape stays inside them: the right one is at x
 * = 14, but the curve turns back at about 13.3.
 */
@Component({
  selector: 'zen-base-play-icon',
  template: `
    <svg viewBox="0 0 15 15">
      <path
        d="M2.6 2.6Q2.6.9 4.07 1.75L12.53 6.65Q14 7.5 12.53 8.35L4.07 13.25Q2.6 14.1 2.6 12.4Z"
        [style.fill]="color()"
      />
    </svg>
  `,
  styleUrl: './drawn-icons.component.scss',
})
export class PlayIconComponent extends DrawnIcon {}

/**
 * Drawn upright with its tip at y = 190, then turned by 45 degrees about the centre, which puts
 * the tip at the lower left. The evenodd rule makes the inner contour a hole. The short line
 * across keeps its dark stroke whatever the colour is.
 */
@Component({
  selector: 'zen-base-edit-icon',
  template: `
    <svg viewBox="0 0 200 200">
      <g transform="rotate(45 100 100)">
        <path
          fill-rule="evenodd"
          d="M78 20a10 10 0 0 1 10-10h24a10 10 0 0 1 10 10v130l-22 40-22-40zm14 4v121l8 15 8-15V24z"
          [style.fill]="color()"
        />
        <path d="M88 142h24" fill="none" stroke="rgb(29,29,27)" stroke-width="3.98" />
      </g>
    </svg>
  `,
  styleUrl: './drawn-icons.component.scss',
})
export class EditIconComponent extends DrawnIcon {}

/**
 * Only the stroke is coloured; its width and round ends come from the svg. The arc ends at y = 24
 * + 12 = 36, just where the stem starts.
 */
@Component({
  selector: 'zen-base-recorder-icon',
  template: `
    <svg
      viewBox="0 0 28 52"
      fill="none"
      stroke-linecap="round"
      stroke-linejoin="round"
      stroke-width="3"
    >
      <path
        d="M14 2a6 6 0 0 1 6 6v16a6 6 0 0 1-12 0V8a6 6 0 0 1 6-6zM2 23v1a12 12 0 0 0 24 0v-1M14 36v14M7 50h14"
        [style.stroke]="color()"
      />
    </svg>
  `,
  styleUrl: './drawn-icons.component.scss',
})
export class RecorderIconComponent extends DrawnIcon {}

/**
 * The path points left and is turned by 90 degrees to point up. Transforms apply from right to
 * left: the centre moves to the origin, then come scale and turn, then the way back. The tip at x
 * = 280 is 260 from the centre, so it lands at y = 540 - 260 * 1.45 = 163. The stroke is scaled
 * along with it.
 */
@Component({
  selector: 'zen-base-arrow-up-icon',
  template: `
    <svg
      viewBox="0 0 1080 1080"
      fill="none"
      stroke-linecap="round"
      stroke-linejoin="round"
      stroke-width="75.35"
    >
      <path
        transform="translate(540 540) rotate(90) scale(1.45) translate(-540 -540)"
        d="M800 540H280M460 360 280 540l180 180"
        [style.stroke]="color()"
      />
    </svg>
  `,
  styleUrl: './drawn-icons.component.scss',
})
export class ArrowUpIconComponent extends DrawnIcon {}

/**
 * Points down as drawn, without a transform: both sides of the head meet the shaft at 12, 20.
 */
@Component({
  selector: 'zen-base-arrow-down-icon',
  template: `
    <svg
      viewBox="0 0 24 24"
      fill="none"
      stroke-linecap="round"
      stroke-linejoin="round"
      stroke-width="2"
    >
      <path d="M12 4v16M5 13l7 7 7-7" [style.stroke]="color()" />
    </svg>
  `,
  styleUrl: './drawn-icons.component.scss',
})
export class ArrowDownIconComponent extends DrawnIcon {}

/**
 * The square runs from 4 to 32 in a box of 36, which leaves the same margin on each side.
 */
@Component({
  selector: 'zen-base-stop-icon',
  template: `
    <svg viewBox="0 0 36 36">
      <rect x="4" y="4" width="28" height="28" rx="2" [style.fill]="color()" />
    </svg>
  `,
  styleUrl: './drawn-icons.component.scss',
})
export class StopIconComponent extends DrawnIcon {}

/**
 * The second path is a ring around the tick, left open inside by evenodd, and the first path
 * covers that opening. Both need the same colour to read as one solid tick.
 */
@Component({
  selector: 'zen-base-approve-icon',
  template: `
    <svg viewBox="0 0 1044 650">
      <path
        d="M154 288 389 480 889 59A54 54 0 0 1 959 141L425 591A54 54 0 0 1 356 592L86 372A54 54 0 0 1 154 288Z"
        [style.fill]="color()"
      />
      <path
        fill-rule="evenodd"
        d="M164 276 389 459 879 46A70 70 0 0 1 969 154L435 604A70 70 0 0 1 346 604L76 384A70 70 0 0 1 164 276ZM139 307A30 30 0 0 0 101 353L371 573A30 30 0 0 0 409 573L943 123A30 30 0 0 0 905 77L390 511Z"
        [style.fill]="color()"
      />
    </svg>
  `,
  styleUrl: './drawn-icons.component.scss',
})
export class ApproveIconComponent extends DrawnIcon {}

/**
 * Both bars are in one path, so one binding colours them. They span 104 to 200 and 312 to 408,
 * each 56 from the middle at 256.
 */
@Component({
  selector: 'zen-base-pause-icon',
  template: `
    <svg viewBox="0 0 512 512">
      <path
        d="M136 64h32a32 32 0 0 1 32 32v320a32 32 0 0 1-32 32h-32a32 32 0 0 1-32-32V96a32 32 0 0 1 32-32zM344 64h32a32 32 0 0 1 32 32v320a32 32 0 0 1-32 32h-32a32 32 0 0 1-32-32V96a32 32 0 0 1 32-32z"
        [style.fill]="color()"
      />
    </svg>
  `,
  styleUrl: './drawn-icons.component.scss',
})
export class PauseIconComponent extends DrawnIcon {}

/**
 * With evenodd, nesting decides what is painted: the outer contour is filled, the one inside it is
 * open, and the two bars within that opening are filled again.
 */
@Component({
  selector: 'zen-base-remove-icon',
  template: `
    <svg viewBox="0 0 24 24">
      <path
        fill-rule="evenodd"
        d="M9.5 2h5A1.5 1.5 0 0 1 16 3.5V5h4a1 1 0 0 1 0 2h-.9l-.9 13.1a2 2 0 0 1-2 1.9H7.8a2 2 0 0 1-2-1.9L4.9 7H4a1 1 0 0 1 0-2h4V3.5A1.5 1.5 0 0 1 9.5 2zM10 4v1h4V4zM6.9 7l.9 13h8.4l.9-13zM10 10a.9.9 0 0 1 .9.9v5.2a.9.9 0 0 1-1.8 0v-5.2A.9.9 0 0 1 10 10zM14 10a.9.9 0 0 1 .9.9v5.2a.9.9 0 0 1-1.8 0v-5.2A.9.9 0 0 1 14 10z"
        [style.fill]="color()"
      />
    </svg>
  `,
  styleUrl: './drawn-icons.component.scss',
})
export class RemoveIconComponent extends DrawnIcon {}

/**
 * One figure is drawn around its own origin and repeated for each entry of the list. The transform
 * is bound as an attribute because the SVG property of that name is read-only.
 */
@Component({
  selector: 'zen-base-event-icon',
  template: `
    <svg viewBox="0 0 512 512">
      <rect x="24" y="240" width="464" height="52" rx="26" [style.fill]="color()" />
      @for (person of PEOPLE; track person) {
        <path
          d="M0-72a44 44 0 0 1 0 88 44 44 0 0 1 0-88zM-70 100a70 70 0 0 1 140 0z"
          [attr.transform]="person"
          [style.fill]="color()"
        />
      }
    </svg>
  `,
  styleUrl: './drawn-icons.component.scss',
})
export class EventIconComponent extends DrawnIcon {
  /**
   * Three places above the bar and two below. A figure reaches from 72 above its origin to 100
   * below, so the upper ones end at 218, before the bar at 240, and the lower ones start at 316,
   * after its end at 292. The entries must differ, as the loop tracks by them.
   */
  protected readonly PEOPLE = [
    'translate(92 118)',
    'translate(256 118)',
    'translate(420 118)',
    'translate(170 388)',
    'translate(342 388)',
  ];
}

/**
 * Two upright shapes are turned by 45 degrees either way and moved to 36, 28. That is the centre
 * of the box, since its y axis starts at -8.
 */
@Component({
  selector: 'zen-base-resource-icon',
  template: `
    <svg viewBox="0 -8 72 72">
      <path
        transform="translate(36 28) rotate(45)"
        d="M-3-35.5V-26h6v-9.5A10 10 0 0 1 4-16.8V30a4 4 0 0 1-8 0v-46.8A10 10 0 0 1-3-35.5z"
        [style.fill]="color()"
      />
      <path
        transform="translate(36 28) rotate(-45)"
        d="M-3-36h6l-1 7V2h2a2 2 0 0 1 2 2v26a4 4 0 0 1-4 4h-4a4 4 0 0 1-4-4V4a2 2 0 0 1 2-2h2v-31z"
        [style.fill]="color()"
      />
    </svg>
  `,
  styleUrl: './drawn-icons.component.scss',
})
export class ResourceIconComponent extends DrawnIcon {}

/**
 * The colour is set on the svg, and the path inherits it because it sets no fill of its own.
 */
@Component({
  selector: 'zen-base-add-icon',
  template: `
    <svg viewBox="0 0 24 24" [style.fill]="color()">
      <path
        d="M12 3a1.5 1.5 0 0 1 1.5 1.5v6h6a1.5 1.5 0 0 1 0 3h-6v6a1.5 1.5 0 0 1-3 0v-6h-6a1.5 1.5 0 0 1 0-3h6v-6A1.5 1.5 0 0 1 12 3z"
      />
    </svg>
  `,
  styleUrl: './drawn-icons.component.scss',
})
export class AddIconComponent extends DrawnIcon {}

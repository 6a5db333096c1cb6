/*
 * Hands the templates of a page to the slots of `HeaderService`, one slot for each directive. Most
 * do it through `fillSlot`, called in the constructor because it injects; the last one handles its
 * claim by hand, since it also passes an input on.
 */
import { Directive, inject, input, OnDestroy, OnInit, TemplateRef } from '@angular/core';

import { HeaderService } from '../../frame/header/header.service';
import { fillSlot } from './fill-slot';

// Each marks a piece of a page's view, which the header shows for as long as the piece exists.

@Directive({ selector: '[headerLeftContent]' })
export class HeaderLeftContentDirective {
  constructor() {
    fillSlot(inject(HeaderService).headerLeftContent$);
  }
}

@Directive({ selector: '[headerRightContent]' })
export class HeaderRightContentDirective {
  constructor() {
    fillSlot(inject(HeaderService).headerRightContent$);
  }
}

@Directive({ selector: '[zLowerContent]' })
export class ZLowerContentDirective {
  constructor() {
    fillSlot(inject(HeaderService).zLowerContent$);
  }
}

@Directive({ selector: '[customDialogContent]' })
export class CustomDialogContentDirective {
  constructor() {
    fillSlot(inject(HeaderService).customDialogContent$);
  }
}

@Directive({ selector: '[attachmentDialogContent]' })
export class AttachmentDialogContentDirective {
  constructor() {
    fillSlot(inject(HeaderService).attachmentDialogContent$);
  }
}

@Directive({ selector: '[headerAdditionalContent]' })
export class HeaderAdditionalContentDirective implements OnInit, OnDestroy {
  private readonly _headerService = inject(HeaderService);
  private readonly _template = inject<TemplateRef<unknown>>(TemplateRef);

  readonly headerAdditionalContent = input<unknown>(false);

  /**
   * Claimed at construction, filled in `ngOnInit` and given back in `ngOnDestroy`.
   */
  private readonly _claim = this._headerService.additionalContent$.claim();

  /**
   * The input has no bound value before this hook. The flag goes out ahead of the template, so
   * that it is already set when the template arrives.
   */
  ngOnInit(): void {
    this._headerService.additionalContentZBlock$.next(!!this.headerAdditionalContent());
    this._claim.set(this._template);
  }

  ngOnDestroy(): void {
    this._claim.release();
  }
}

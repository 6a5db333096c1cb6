import { Directive, inject, input, OnInit, TemplateRef } from '@angular/core';

import { HeaderService } from '../../frame/header/header.service';

// Each marks a piece of a page's view and hands it to the header. None takes it back: the page
// clears the place when it is left.

@Directive({ selector: '[headerLeftContent]' })
export class HeaderLeftContentDirective {
  constructor() {
    inject(HeaderService).setHeaderLeftContent(inject(TemplateRef));
  }
}

@Directive({ selector: '[headerRightContent]' })
export class HeaderRightContentDirective {
  constructor() {
    inject(HeaderService).setHeaderRightContent(inject(TemplateRef));
  }
}

@Directive({ selector: '[zLowerContent]' })
export class ZLowerContentDirective {
  constructor() {
    inject(HeaderService).setZLowerContent(inject(TemplateRef));
  }
}

@Directive({ selector: '[customDialogContent]' })
export class CustomDialogContentDirective {
  constructor() {
    inject(HeaderService).setCustomDialog(inject(TemplateRef));
  }
}

@Directive({ selector: '[attachmentDialogContent]' })
export class AttachmentDialogContentDirective {
  constructor() {
    inject(HeaderService).setAttachmentDialog(inject(TemplateRef));
  }
}

@Directive({ selector: '[headerAdditionalContent]' })
export class HeaderAdditionalContentDirective implements OnInit {
  private readonly _headerService = inject(HeaderService);
  private readonly _template = inject<TemplateRef<unknown>>(TemplateRef);

  readonly headerAdditionalContent = input<unknown>(false);

  ngOnInit(): void {
    requestAnimationFrame(() =>
      this._headerService.setAdditionalContent(this._template, !!this.headerAdditionalContent()),
    );
  }
}

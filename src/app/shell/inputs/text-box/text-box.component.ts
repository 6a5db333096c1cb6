import { Component, forwardRef } from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';

import { FollowHeightDirective } from './follow-height.directive';
import { TextField } from './text-field';

/** The field for every typed text of the app: one line, or several that grow with the text. */
@Component({
  selector: 'zen-base-text-box',
  imports: [FollowHeightDirective],
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => TextBoxComponent), multi: true },
  ],
  templateUrl: './text-box.component.html',
  styleUrl: './text-box.component.scss',
})
export class TextBoxComponent extends TextField implements ControlValueAccessor {}

import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';

import { Nl2brPipe } from '@shell/widgets/text/nl2br.pipe';
import { SafeLinksDirective } from '@shell/widgets/text/safe-links.directive';

/** The text of a post. */
@Component({
  selector: 'zen-base-post-text',
  providers: [Nl2brPipe],
  template: '',
  styleUrl: './post-text.component.scss',
  // The elements of the text come from the server and belong to no template.
  encapsulation: ViewEncapsulation.None,
  hostDirectives: [SafeLinksDirective],
  host: { '[innerHTML]': 'markup()' },
})
export class PostTextComponent {
  private readonly _nl2brPipe = inject(Nl2brPipe);

  readonly text = input.required<string>();
  /** The text is markup already; otherwise its lines are to be kept. */
  readonly isMarkup = input(false);

  protected readonly markup = computed(() =>
    this.isMarkup() ? this.text() : this._nl2brPipe.transform(this.text()),
  );
}

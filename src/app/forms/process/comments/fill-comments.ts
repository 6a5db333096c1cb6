/*
 * Builds a CommentHost that keeps its comments inside the fill's signal and sends its requests
 * through FormsService. The callbacks read the signal when they are called, so a request goes out
 * for the fill held at that moment.
 */
import { inject, WritableSignal } from '@angular/core';
import { map } from 'rxjs';

import { CommentHost } from '@comments/host/comment-host';
import { FormFill } from '../../forms.model';
import { FormsService } from '../../forms.service';

/** Joins the comments of a fill to its requests. */
export function hostFillComments(fill: WritableSignal<FormFill>): CommentHost {
  // Needs an injection context, such as a field initializer.
  const forms = inject(FormsService);
  return new CommentHost({
    comments: () => fill().comments,
    // Puts a copy in place, since a signal tells its readers only of a new reference.
    change: (change) => fill.update((held) => ({ ...held, comments: change(held.comments) })),
    load$: () =>
      forms.formFill$(fill().form, fill().id).pipe(map((loaded) => loaded.fill.comments)),
    create$: (draft) => forms.formFillCommentAdd$(fill(), draft),
    edit$: (comment, draft) => forms.formFillCommentEdit$(fill(), comment, draft),
    delete$: (comment) => forms.formFillCommentDelete$(fill(), comment),
    translate$: (request) => forms.formFillCommentTranslate$(fill(), request),
  });
}

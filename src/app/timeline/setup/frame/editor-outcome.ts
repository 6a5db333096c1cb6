/*
 * Guards an editor against leaving with unsaved changes and reports how saving went. A success
 * switches the guard off, returns to the overview and then tells the message; a failure only tells
 * one, and the editor stays. It has to be created in an injection context.
 */
import { inject } from '@angular/core';
import { Router } from '@angular/router';

import { MessageService } from '@shell/page/message.service';
import { askBeforeLeaving } from '@shell/page/unsaved-work';
import { TimelineRoutePaths } from '../../timeline-route-paths';
import { errorBodyOf } from '../../timelines/error-text';
import { RolesNotSavedError } from '../../timelines/resource.service';

/** How the editor of a timeline or a resource ends: it tells what came of it, and leaves. */
export class EditorOutcome {
  private readonly _messageService = inject(MessageService);
  private readonly _router = inject(Router);

  private _isFinished = false;

  constructor(isChanged: () => boolean) {
    // The guard calls this at the moment of leaving, so it sees the flag as it is then, not as it
    // was at creation.
    askBeforeLeaving(() => !this._isFinished && isChanged());
  }

  leave(): Promise<boolean> {
    return this._router.navigateByUrl(`/${TimelineRoutePaths.timeline}`);
  }

  /** Tells the text of that key on the overview. */
  async finish(key: string, name: string): Promise<void> {
    // Has to precede the navigation, or the user would be asked about changes that were just
    // saved.
    this._isFinished = true;
    await this.leave();
    this._messageService.tell(key, 'timeline', [name]);
  }

  tellSaveFailure(error: unknown): void {
    if (error instanceof RolesNotSavedError) {
      const { name } = error.saved as { readonly name: string };
      this._messageService.tellFailure('roles_not_saved', 'timeline', [name]);
    } else {
      // The error body maps keys to lists of problems; flattened, the first one gives the code. An
      // empty body leaves it undefined.
      const problem = Object.values(errorBodyOf(error)).flat()[0] as { code?: string } | undefined;
      this._messageService.tellFailure(problem?.code, 'timeline');
    }
  }
}

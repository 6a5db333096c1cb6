/*
 * Drives an editor from the address: each change of the route's parameters resets the state, then
 * loads a record or begins a new one, and puts the resulting draft into a signal. The form changes
 * the draft through partial updates, each giving a new object, and that identity is what tells
 * unsaved work from the loaded state. Saving and deleting end alike, by lifting the guard against
 * leaving, going to the overview and telling the result. What differs between timelines and
 * resources comes in through the kind.
 */
import { computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { map, Observable, of, switchMap, tap } from 'rxjs';

import { ContactService } from '@contacts/contact.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Outcome, Sending } from '@shell/page/sending';
import { showBackdrop, showTitle } from '@shell/page/slots/page-frame';
import { askBeforeLeaving } from '@shell/page/unsaved-work';
import { TimelineRoutePaths } from '../../timeline.constants';
import { RoleConnection } from '../../timeline.model';
import { RolesNotSavedError } from '../../timelines/resource.service';
import { errorBodyOf } from '../../timelines/wire/error-text';
import {
  isComplete,
  loadPermissions$,
  PermissionFields,
  Permissions,
} from '../permissions/permissions';

interface Named {
  readonly name: string;
}

/**
 * The part that the concrete editor supplies: its texts, how it loads, and how a stored record
 * becomes a draft.
 */
interface Kind<Stored, Draft> {
  /** Begins the keys of its texts. */
  readonly name: 'timeline' | 'resource';
  /** The key of the question before a deletion. */
  readonly warning: string;
  /**
   * Yields the record together with its role connections, from which the permissions of the draft
   * are then loaded.
   */
  load$(id: number): Observable<readonly [Stored, readonly RoleConnection[]]>;
  /** Without a record, a new one. */
  draftOf(stored?: Stored, permissions?: Permissions): Draft;
}

/**
 * What the editors of a timeline and of a resource do alike: they load what the address names, hold
 * its draft, save or delete it, and tell the result on the overview.
 */
export class RecordEditor<
  Stored extends Named & PermissionFields,
  Draft extends Named & { readonly permissions: Permissions },
> {
  private readonly _contactService = inject(ContactService);
  private readonly _messageService = inject(MessageService);
  private readonly _router = inject(Router);

  readonly loading = new Loading<Draft>();
  readonly saving = new Sending();
  /** What the server holds; also a new record whose roles could not be saved. */
  readonly stored = signal<Stored | null>(null);
  /** None until it is loaded. */
  readonly draft = signal<Draft | null>(null);
  /** The contact picker is open. */
  readonly isChoosing = signal(false);
  /**
   * Needs a non-empty name and complete permissions, and is false while the contact picker or a
   * question lies over the form.
   */
  readonly isSubmittable = computed(() => {
    const draft = this.draft();
    return !!draft?.name && isComplete(draft.permissions) && !this._isCovered();
  });

  private readonly _question = new Question();
  private readonly _deletion = new Sending();
  /**
   * Follows the address alone. After a new record was saved without its roles, the stored record
   * is set but this stays true, so the title and the message of the next save still speak of
   * creating.
   */
  private readonly _isNew = signal(true);
  private readonly _isCovered = computed(() => this.isChoosing() || this._question.isOpen());
  /**
   * Set before the final navigation, so that the guard lets it pass.
   */
  private _isFinished = false;

  /**
   * Needs an injection context, both for the services and for ending the subscription to the route
   * with its owner.
   */
  constructor(private readonly _kind: Kind<Stored, Draft>) {
    const translatePipe = inject(TranslatePipe);
    showTitle(() => ({
      text: translatePipe.transform(
        `${_kind.name}_${this._isNew() ? 'create' : 'edit'}`,
        'timeline',
      ),
      backText: null,
    }));
    showBackdrop(this._question.isOpen);
    // Compares by identity: the loaded draft is the very object that was set, and an edit replaces
    // it. Typing a letter and deleting it again therefore still counts as a change.
    askBeforeLeaving(
      () => !this._isFinished && !!this.draft() && this.draft() !== this.loading.value(),
    );
    // Subscribes instead of reading once, because the router can keep the same component when only
    // the id in the address changes.
    inject(ActivatedRoute)
      .paramMap.pipe(takeUntilDestroyed())
      .subscribe((parameters) => this._open(parameters.get('id')));
  }

  change(change: Partial<Draft>): void {
    // Before a draft is loaded it stays null, and the change is dropped.
    this.draft.update((draft) => draft && { ...draft, ...change });
  }

  /** What lies over the form closes first. */
  close(): void {
    // The first call only uncovers the form; it takes a second one to leave.
    if (this._isCovered()) {
      this.isChoosing.set(false);
      this._question.close();
    } else {
      this._leave();
    }
  }

  /** `kept` hears of a record that was saved without its roles. */
  save(request$: Observable<Stored>, kept?: (saved: Stored) => void): void {
    // Fixed before the request is sent, so the message fits what was begun. Both kinds of record
    // share these keys.
    const key = this._isNew() ? 'timeline_created_dialog' : 'timeline_updated_dialog';
    this.saving.send(request$, {
      done: ({ name }) => this._finish(key, name),
      failed: (error: unknown) => {
        if (error instanceof RolesNotSavedError) {
          // The record itself did reach the server. Keeping it lets the editor treat the next save
          // as an update instead of creating it twice, and the draft stays as it is for another
          // try.
          const saved = error.saved as Stored;
          this.stored.set(saved);
          kept?.(saved);
          this._messageService.tellProblem('roles_not_saved', 'timeline', [saved.name]);
        } else {
          // Takes the first problem among the lists of all keys; with an empty body there is none,
          // and the code is undefined.
          const [problem] = Object.values(errorBodyOf(error)).flat() as { code?: string }[];
          this._messageService.tellFailure(error, problem?.code, 'timeline');
        }
      },
    });
  }

  /** Sends the request once the user has said yes. */
  delete(
    { name }: Stored,
    request$: Observable<unknown>,
    outcome: Pick<Outcome<unknown>, 'failed'> = {},
  ): void {
    const done = () => this._finish(`${this._kind.name}_deleted_dialog`, name);
    // The request is sent only when the confirmation emits; without it, nothing is deleted. The
    // caller can add its own handling of a failure, but not replace what happens on success.
    this._question
      .confirm$(this._kind.warning, 'timeline', [name], { staysOpen: true })
      .subscribe(() => this._deletion.send(request$, { ...outcome, done }));
  }

  /**
   * A missing id means a new record. The old record and draft are cleared first, so nothing of the
   * former one can be edited or saved while the next is loading.
   */
  private _open(id: string | null): void {
    this._isNew.set(id === null);
    this.stored.set(null);
    this.draft.set(null);
    const draft$ = id === null ? of(this._kind.draftOf()) : this._load$(Number(id));
    // The draft is set inside the stream that is being loaded, so the form and the loader hold the
    // same object, which the guard's comparison relies on.
    this.loading.load(draft$.pipe(tap((draft) => this.draft.set(draft))));
  }

  /**
   * Two steps, since the permissions depend on the loaded record. The record is marked as stored
   * only once they have arrived, so a failure in either step leaves it null.
   */
  private _load$(id: number): Observable<Draft> {
    return this._kind.load$(id).pipe(
      switchMap(([stored, connections]) =>
        loadPermissions$(stored, connections, this._contactService).pipe(
          tap(() => this.stored.set(stored)),
          map((permissions) => this._kind.draftOf(stored, permissions)),
        ),
      ),
    );
  }

  /**
   * The navigation isn't awaited: the message is told right after it has begun.
   */
  private _finish(key: string, name: string): void {
    this._isFinished = true;
    this._leave();
    this._messageService.tell(key, 'timeline', [name]);
  }

  private _leave(): void {
    // Replaces the editor's entry in the history, so going back from the overview doesn't open the
    // finished form again.
    void this._router.navigateByUrl(`/${TimelineRoutePaths.timeline}`, { replaceUrl: true });
  }
}

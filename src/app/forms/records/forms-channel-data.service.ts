/*
 * Keeps two sets of paged lists, one for the default context and one for hidden rows, with a list
 * per channel in each. A list starts empty and asks the server when `load` is called on it; each
 * page that arrives also triggers a request for the titles that still lack a translation. Toggling
 * the hidden flag moves the row between the two sets without loading them again. Logout empties
 * both sets and drops their searches.
 */
import { computed, inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { defer, Observable, of, tap } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { ApiService } from '@core/server/api.service';
import {
  ContentContext,
  FillCategory,
  FormChannel,
  FormFillRow,
  FORMS_CHANNELS,
  FORMS_FILL_CHANNELS,
  FormTemplateRow,
} from '../forms.model';
import { FormsService } from '../forms.service';
import { FormsChannelData, PAGE_SIZE } from './forms-channel-data';

export type FormsRow = FormTemplateRow | FormFillRow;

const FORMS_TRANSLATE_ENDPOINTS = { fills: '/forms/fills/translate', forms: '/forms/translate' };

/**
 * The key `form` decides, whatever its value, so a row must not carry it unless it is a fill.
 */
export function isFill(row: FormsRow): row is FormFillRow {
  return 'form' in row;
}

/**
 * A fill { id: 7, form: 3 } and the template { id: 3 } both give 3.
 */
export function templateIdOf(row: FormsRow): number {
  return isFill(row) ? row.form : row.id;
}

/** Holds the lists of the overview and of the hidden forms, with their searches. */
@Service()
export class FormsChannelDataService {
  private readonly _apiService = inject(ApiService);
  private readonly _formsService = inject(FormsService);

  readonly channels = FORMS_CHANNELS;
  readonly channelActive = signal<FormChannel>('forms');
  readonly channelActiveIndex = computed(() => this.channels.indexOf(this.channelActive()));

  /**
   * Building the lists sends nothing, as their request callback runs first on `load`. The same
   * instances are handed to every caller of `channelData`.
   */
  private readonly _lists = {
    default: this._createLists('default'),
    hidden: this._createLists('hidden'),
  };

  constructor() {
    inject(AuthService)
      .logout$.pipe(takeUntilDestroyed())
      .subscribe(() => {
        // The explicit null clears the searches too; a call without an argument would keep them.
        for (const lists of Object.values(this._lists)) {
          Object.values(lists).forEach((list) => list.reset(null));
        }
        this.channelActive.set('forms');
      });
  }

  channelData(
    channel: FormChannel,
    context: ContentContext = 'default',
  ): FormsChannelData<FormsRow> {
    return this._lists[context][channel];
  }

  /** A list that nobody else sees or searches. */
  createList(
    channel: FormChannel,
    context: ContentContext = 'default',
  ): FormsChannelData<FormsRow> {
    // `per_page` has to equal the page size by which the list works out its next page number, or
    // rows would be skipped or asked for twice. In the default context `exclude_hidden` is true
    // and `exclude_unhidden` false; for hidden rows it is the other way round.
    return new FormsChannelData((page, search) =>
      this._apiService
        .get$<readonly FormsRow[]>(channel === 'forms' ? '/forms/' : '/forms/fills', {
          exclude_hidden: context === 'default',
          exclude_unhidden: context === 'hidden',
          page,
          per_page: PAGE_SIZE,
          ...(channel !== 'forms' && { category: FillCategory[channel] }),
          compact: true,
          ...(search && { search }),
        })
        .pipe(tap((rows) => this._translateTitles(channel, rows ?? []))),
    );
  }

  /** An empty text gives the whole list. */
  searchStart(channel: FormChannel, context: ContentContext, text: string | null): void {
    // The reset has to come first: it cancels a running request and lifts the end mark, either of
    // which would make `load` return at once.
    const list = this.channelData(channel, context);
    list.reset(text);
    list.load();
  }

  searchReset(channel: FormChannel, context: ContentContext): void {
    this.searchStart(channel, context, null);
  }

  /** For a change of which no answer came: the list shows whether it has arrived. */
  reload$(channel: FormChannel): Observable<unknown> {
    // The search is read on subscription, not when the method is called. The observable emits as
    // soon as the load has begun, without waiting for the page.
    const { search } = this.channelData(channel);
    return defer(() => of(this.searchStart(channel, 'default', search())));
  }

  /** Empties the lists; their searches stay. */
  resetAll(context: ContentContext = 'default'): void {
    Object.values(this._lists[context]).forEach((list) => list.reset());
  }

  formHideToggle$({ id, is_hidden }: FormTemplateRow): Observable<FormTemplateRow> {
    return this._apiService
      .put$<FormTemplateRow>(`/forms/${id}/toggle_hide/`, { is_hidden: !is_hidden })
      .pipe(tap((row) => this._move(row, ['forms'])));
  }

  formFillHideToggle$({ form, id, is_hidden }: FormFillRow): Observable<FormFillRow> {
    return this._apiService
      .put$<FormFillRow>(`/forms/${form}/fills/${id}/toggle_hide`, { is_hidden: !is_hidden })
      .pipe(
        tap((row) => {
          // Hiding a badge fill, or showing it again, makes the badges out of date.
          if (row.is_badge) {
            this._formsService.updateBadges();
          }
          this._move(row, FORMS_FILL_CHANNELS);
        }),
      );
  }

  private _createLists(context: ContentContext): Record<FormChannel, FormsChannelData<FormsRow>> {
    return {
      forms: this.createList('forms', context),
      filled: this.createList('filled', context),
      review: this.createList('review', context),
      received: this.createList('received', context),
    };
  }

  private _move(row: FormsRow, channels: readonly FormChannel[]): void {
    for (const channel of channels) {
      // The reply holds the new state, so the row left the opposite list: with `is_hidden` true it
      // leaves the default one and enters the hidden one.
      const left = this.channelData(channel, row.is_hidden ? 'default' : 'hidden');
      // Only where it was listed: an own draft is nothing to review.
      if (left.items().some(({ id }) => id === row.id)) {
        left.remove(row.id);
        this.channelData(channel, row.is_hidden ? 'hidden' : 'default').prepend(row);
      }
    }
  }

  /**
   * Whether a title is known goes by the template, but the ids sent are those of the rows. With
   * template 3 known, the fills { id: 7, form: 3 } and { id: 8, form: 4 } lead to a request for
   * fill 8 alone.
   */
  private _translateTitles(channel: FormChannel, rows: readonly FormsRow[]): void {
    const known = new Set(this._formsService.formTranslationTitles$.value.map(({ id }) => id));
    const ids = rows.filter((row) => !known.has(templateIdOf(row))).map(({ id }) => id);
    if (!ids.length) {
      return;
    }
    if (channel === 'forms') {
      this._formsService.updateTranslations(FORMS_TRANSLATE_ENDPOINTS.forms, { form_ids: ids });
    } else {
      this._formsService.updateTranslations(FORMS_TRANSLATE_ENDPOINTS.fills, { fill_ids: ids });
    }
  }
}

import { DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BehaviorSubject, EMPTY, filter, skip, Subject, switchMap, take, tap, timer } from 'rxjs';

import { NavigationOrdering } from '../navigation/navigation.model';
import { NavigationService } from '../navigation/navigation.service';
import { Place } from '../place';
import { RoutePaths } from '../route-paths';
import { safeColor } from '../safety/safe-color';
import { ApiService } from '../server/api.service';
import { expectReply } from '../server/expect-reply';
import { untilAnswered } from '../server/until-answered';
import { PersistanceService } from '../storage/persistance.service';
import { isDark } from './brightness';
import { EnvironmentService } from './environment.service';
import { ServerSetting, SettingsColors, StyleDefaults } from './server-settings.model';

const UPDATE_INTERVAL = 1_200_000;
const DEFAULT_BACKGROUND = '#ffffff';
const DEFAULT_BUTTON_COLOR = '#a7dea5';
const DEFAULT_SETTINGS = Object.values(StyleDefaults).flat();
const STYLE_KEYS = new Set(StyleDefaults.styles.map(({ key }) => key));
/** The settings name no colour for text on these, so it is light or dark by their brightness. */
const PLAIN_BACKGROUNDS = { message: 'STYLE_DIALOG_BG', footer: 'STYLE_LOGIN_FOOTER_BG' };
const EXTERNAL_ITEM = 'zentory_external_iframe';
const EXTERNAL_ITEM_ORDERING = 44;

/** Holds the settings by which an installation switches features and sets colours and texts. */
@Service()
export class SettingsService {
  private readonly _apiService = inject(ApiService);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _environment = inject(EnvironmentService).settings;
  private readonly _navigationService = inject(NavigationService);
  private readonly _persistanceService = inject(PersistanceService);

  /** The list as the server last gave it; it outlives a logout, and so does its copy in the storage. */
  private _settings = this._storedSettings();
  private readonly _updateForced$ = new Subject<void>();

  /** Each new list; an empty one after a logout from a hub, which has no installation. */
  readonly settings$ = new BehaviorSubject(this._settings);
  /** Delivers once the installation's own settings are there, be it from an earlier start. */
  readonly known$ = this.settings$.pipe(
    filter((settings) => settings !== DEFAULT_SETTINGS),
    take(1),
  );
  readonly pageBackground$ = new Place<string | null>(null);
  readonly backgroundColor$ = new BehaviorSubject(DEFAULT_BACKGROUND);

  private _colors: SettingsColors = { button_background: DEFAULT_BUTTON_COLOR };
  private _defaultBackground = DEFAULT_BACKGROUND;

  constructor() {
    this.settings$.subscribe((settings) => this._applyStyles(settings));
    this.settings$
      .pipe(
        skip(1),
        filter(({ length }) => !length),
      )
      .subscribe(() => this._resetNavigation());
    this.pageBackground$.subscribe(() => this.backgroundColor$.next(this.backgroundColor));
    timer(UPDATE_INTERVAL, UPDATE_INTERVAL)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.update(true));
  }

  get colors(): SettingsColors {
    return this._colors;
  }

  /** The colour behind the page: the one that the page set, else the installation's. */
  get backgroundColor(): string {
    return this.pageBackground$.value ?? this._defaultBackground;
  }

  set backgroundColor(color: string | null) {
    this.pageBackground$.next(color);
  }

  getByKey(key: string): ServerSetting | undefined {
    return this._settings.find((setting) => setting.key === key);
  }

  getContentByKey(key: string, defaultContent?: string): string;
  getContentByKey(key: string, defaultContent: string | null): string | null;
  getContentByKey(key: string, defaultContent: string | null = ''): string | null {
    return this.getByKey(key)?.content ?? defaultContent;
  }

  /**
   * Loads the settings when they changed since the last time, or in any case with `force`.
   * Until they have come it asks again, and the app goes on with those that it has.
   */
  update(force = false): void {
    if (!this._apiService.apiUrl) {
      return;
    }
    if (force) {
      this._updateForced$.next();
    }
    this._apiService
      .get$<ServerSetting>(`/settings/${this._environment.settingsLastUpdateKey}`)
      .pipe(
        switchMap(({ content }) => {
          const timestamp = parseFloat(content);
          const lastUpdate = this._persistanceService.get('settings_last_update', 0);
          if (!force && !(timestamp > lastUpdate)) {
            return EMPTY;
          }
          return this._apiService.get$('/settings').pipe(
            expectReply(isSettingList),
            tap(() => this._persistanceService.set('settings_last_update', timestamp)),
          );
        }),
        untilAnswered(this._updateForced$),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe((settings) => this._take(settings.map(withValidColor)));
  }

  private _storedSettings(): readonly ServerSetting[] {
    const stored = this._persistanceService.get('settings');
    return isSettingList(stored) ? stored.map(withValidColor) : DEFAULT_SETTINGS;
  }

  private _take(settings: readonly ServerSetting[]): void {
    this._settings = settings;
    this._persistanceService.set('settings', settings);
    this._defaultBackground = this.getContentByKey('STYLE_LOGIN_BG', DEFAULT_BACKGROUND);
    this.backgroundColor$.next(this.backgroundColor);
    this._updateExternalItem();
    this._updateOrdering();
    this.settings$.next(settings);
  }

  private _applyStyles(settings: readonly ServerSetting[]): void {
    // The defaults first, so that no colour of another company stays.
    for (const { key, content } of [...StyleDefaults.styles, ...this._settings]) {
      if (STYLE_KEYS.has(key)) {
        document.body.style.setProperty(`--${key.toLowerCase()}`, content);
      }
    }
    for (const [name, key] of Object.entries(PLAIN_BACKGROUNDS)) {
      document.body.classList.toggle(`dark-${name}`, isDark(this.getContentByKey(key, '#fff')));
    }
    this._colors = colorsOf(settings) ?? this._colors;
  }

  /** The next user of a hub may be of another company. */
  private _resetNavigation(): void {
    this._navigationService.removeItem(EXTERNAL_ITEM);
    this._navigationService.orderOverride = [];
  }

  private _updateExternalItem(): void {
    if (this.getContentByKey('NAVIGATION_EXTERNAL_IFRAME_ENABLED', '0') !== '1') {
      this._navigationService.removeItem(EXTERNAL_ITEM);
      return;
    }
    const text = this.getContentByKey('NAVIGATION_EXTERNAL_IFRAME_TEXT');
    if (!text || !this.getContentByKey('NAVIGATION_EXTERNAL_IFRAME_URL')) {
      return;
    }
    const priority = parseInt(this.getContentByKey('NAVIGATION_EXTERNAL_IFRAME_PRIORITY'), 10);
    const item = {
      id: EXTERNAL_ITEM,
      i18n_key: 'item.external',
      routingPath: `/${RoutePaths.externalIframe}/`,
      icon: 'export_outline.svg',
      icon_external: this.getContentByKey('NAVIGATION_EXTERNAL_IFRAME_ICON') || undefined,
      text,
      ordering: Number.isNaN(priority) ? EXTERNAL_ITEM_ORDERING : priority,
      count: null,
    };
    this._navigationService.addItems([item], false, true);
  }

  private _updateOrdering(): void {
    const override = this.getContentByKey('NAVIGATION_ORDERING_OVERRIDE');
    if (!override) {
      return;
    }
    try {
      const orderings: unknown = JSON.parse(override);
      if (Array.isArray(orderings)) {
        this._navigationService.orderOverride = (orderings as NavigationOrdering[]).filter(Boolean);
      }
    } catch (error) {
      console.error('error here', error);
    }
  }
}

function isSettingList(reply: unknown): reply is readonly ServerSetting[] {
  return (
    Array.isArray(reply) &&
    reply.every((setting: Partial<ServerSetting> | null) => typeof setting?.key === 'string')
  );
}

/** What is no colour, an address for example, gives way to the default. */
function withValidColor(setting: ServerSetting): ServerSetting {
  const fallback = StyleDefaults.styles.find(({ key }) => key === setting.key);
  return fallback && !safeColor(setting.content) ? fallback : setting;
}

function colorsOf(settings: readonly ServerSetting[]): SettingsColors | null {
  const button = settings.find(({ key }) => key === 'STYLE_BTN_COLORED_BG');
  return button ? { button_background: button.content } : null;
}

import {
  ApplicationRef,
  ComponentRef,
  createComponent,
  DestroyRef,
  EnvironmentInjector,
  inject,
  Service,
  Type,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { defer, distinctUntilChanged, map, merge, Subscription, switchMap, timer } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SettingsService } from '@core/settings/settings.service';
import { ComponentLoader, Feature } from '@shell/frame/features/feature.model';
import { FeatureService } from '@shell/frame/features/feature.service';
import { MissingCodeService } from '@shell/frame/history/missing-code.service';
import { AttachmentItemService } from '../attachment-item.service';
import { AttachmentPickerHostComponent } from './attachment-picker-host.component';
import { isPickerType, PICKER_KINDS, PickerType } from './picker-kinds';

/** As long as a picker slides in; a double tap must not close it again. */
const OPENING_TIME = 250;

/**
 * Opens and closes the pickers of all features, one at a time, below the header.
 *
 * A feature's `init` calls `register('poll', loader, feature)`, and that is all its service does.
 * The loaded component is the feature's list inside a `zen-base-attachment-picker`, made anew for
 * each opening; it calls `close` and `select` here.
 */
@Service()
export class AttachmentPickerService {
  private readonly _applicationRef = inject(ApplicationRef);
  private readonly _attachmentItemService = inject(AttachmentItemService);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _environmentInjector = inject(EnvironmentInjector);
  private readonly _featureService = inject(FeatureService);
  private readonly _missingCodeService = inject(MissingCodeService);
  private readonly _settingsService = inject(SettingsService);
  private readonly _translatePipe = inject(TranslatePipe);

  private readonly _loaders = new Map<PickerType, ComponentLoader>();
  private _openType: PickerType | null = null;
  private _opening = Subscription.EMPTY;
  private _host: ComponentRef<AttachmentPickerHostComponent> | null = null;

  constructor() {
    const { itemClicked$, barDestroyed$ } = this._attachmentItemService;
    itemClicked$
      .pipe(takeUntilDestroyed())
      .subscribe(({ type }) => isPickerType(type) && this._toggle(type));
    merge(barDestroyed$, inject(AuthService).logout$)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.close());
  }

  /**
   * Puts the feature's entry into every bar; the code is fetched at the first tap. Given the
   * `feature`, the entry is there only while that is switched on. Only the first call counts.
   */
  register(
    type: PickerType,
    loader: ComponentLoader,
    feature: Pick<Feature, 'settingKey'> = {},
  ): void {
    if (this._loaders.has(type)) {
      return;
    }
    this._loaders.set(type, loader);
    this._addItem(type);
    this._settingsService.settings$
      .pipe(
        map(() => this._featureService.isOn(feature)),
        distinctUntilChanged(),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe((isOn) =>
        isOn ? this._addItem(type) : this._attachmentItemService.removeItem(type),
      );
  }

  /** Hands what was chosen in the open picker to the bars, and closes it. */
  select(objects: readonly object[]): void {
    if (!this._openType) {
      return;
    }
    const { icon, selection } = PICKER_KINDS[this._openType];
    const item = { title: selection, icon, id: selection, type: selection, multiple: true };
    this._attachmentItemService.itemObjectsSelected({ event: null, item, objects });
    this.close();
  }

  close(): void {
    this._opening.unsubscribe();
    this._host?.destroy();
    this._host = null;
    this._openType = null;
  }

  private _addItem(type: PickerType): void {
    const { title, icon } = PICKER_KINDS[type];
    this._attachmentItemService.addItem({
      title: this._translatePipe.transform(...title),
      icon,
      type,
      id: type,
      multiple: true,
    });
  }

  private _toggle(type: PickerType): void {
    if (type !== this._openType) {
      this._open(type);
    } else if (this._opening.closed) {
      this.close();
    }
  }

  private _open(type: PickerType): void {
    const loader = this._loaders.get(type);
    if (!loader) {
      return;
    }
    this.close();
    this._openType = type;
    this._opening = defer(loader)
      .pipe(
        switchMap((picker) => {
          this._show(picker);
          return timer(OPENING_TIME);
        }),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe({
        error: () => {
          this.close();
          void this._missingCodeService.tell();
        },
      });
  }

  private _show(picker: Type<unknown>): void {
    this._host = createComponent(AttachmentPickerHostComponent, {
      environmentInjector: this._environmentInjector,
    });
    this._host.setInput('picker', picker);
    this._applicationRef.attachView(this._host.hostView);
  }
}

/*
 * Turns the configuration of one item into what its template shows: a picture, a label, a link and
 * a number. Picture, label and link are computed from the inputs and follow them, while the number
 * is a stream that the navigation service keeps for the item's id.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { switchMap } from 'rxjs';

import { DeviceService } from '@core/bridge/device/device.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { NavigationItemConfig } from '@core/navigation/navigation.model';
import { NavigationService } from '@core/navigation/navigation.service';
import { cssUrl } from '@core/safety/css-url';
import { SharedAnimations } from '../../shared-animations';

// Older web views draw no masks.
const LAST_ANDROID_WITHOUT_MASKS = 9;

/** One button of the bottom navigation. The bar handles the tap on it. */
@Component({
  selector: 'zen-base-navigation-item',
  imports: [NgTemplateOutlet, RouterLink],
  templateUrl: './navigation-item.component.html',
  styleUrl: './navigation-item.component.scss',
})
export class NavigationItemComponent {
  private readonly _androidVersion = inject(DeviceService).androidMajorVersion;
  private readonly _navigationService = inject(NavigationService);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly item = input.required<NavigationItemConfig>();
  readonly isActive = input(false);
  readonly extended = input(false);

  /**
   * When the item changes, `switchMap` lets go of the old id's number. The input reaches the
   * stream only after construction, so 0 stands until the first number comes.
   */
  protected readonly count = toSignal(
    toObservable(this.item).pipe(switchMap(({ id }) => this._navigationService.itemCount$(id))),
    { initialValue: 0 },
  );
  protected readonly icon = computed(() => {
    const { icon, icon_external } = this.item();
    return icon_external || `assets/icons/${icon}`;
  });
  /**
   * A fixed text wins over translation. The key for the extended state counts only if the item has
   * one; otherwise the usual key serves both states.
   */
  protected readonly label = computed(() => {
    const { text, i18n_key, i18n_extendedKey } = this.item();
    const key = (this.extended() && i18n_extendedKey) || i18n_key;
    return text || this._translatePipe.transform(key, 'navigation');
  });
  /**
   * A path may come with or without its leading slash: 'chat' gives '/chat', '/' gives '//' and
   * then '/', and a missing path gives '/'.
   */
  protected readonly link = computed(() => `/${this.item().routingPath ?? ''}`.replace('//', '/'));
  /**
   * Version 9 gives true, 10 and any negative number give false.
   */
  protected readonly maskFallback =
    this._androidVersion >= 0 && this._androidVersion <= LAST_ANDROID_WITHOUT_MASKS;
  protected readonly cssUrl = cssUrl;
  protected readonly fade = SharedAnimations.fadeInOut;
}

import {
  HTTP_INTERCEPTORS,
  provideHttpClient,
  withInterceptorsFromDi,
  withXhr,
} from '@angular/common/http';
import {
  inject,
  LOCALE_ID,
  ModuleWithProviders,
  NgModule,
  provideAppInitializer,
  Type,
} from '@angular/core';

import { TranslateService } from './i18n/translate.service';
import { MODULES_LOADER } from './modules.service';
import { NavigationItemConfig } from './navigation/navigation.model';
import { NAVIGATION_ITEM_LOADER } from './navigation/navigation.service';
import { ApiRequestInterceptor } from './server/api-request.interceptor';
import { EnvironmentSettings } from './settings/environment.model';
import { SETTINGS_LOADER } from './settings/environment.service';

export interface CoreConfig {
  readonly settings: EnvironmentSettings;
  readonly navigation_items: readonly NavigationItemConfig[];
}

/** Shows the app in the device's language from its first page on. */
export function LanguageAppInitializer(): void {
  inject(TranslateService).use();
}

/** Registers what the app and its features bring along. */
@NgModule({
  providers: [
    // Each token has a value, also in a build without features.
    { provide: NAVIGATION_ITEM_LOADER, useValue: [], multi: true },
    { provide: SETTINGS_LOADER, useValue: {}, multi: true },
    { provide: MODULES_LOADER, useValue: {}, multi: true },
    // Of the two ways to send requests, only this one tells how far an upload is.
    provideHttpClient(withXhr(), withInterceptorsFromDi()),
    { provide: HTTP_INTERCEPTORS, useExisting: ApiRequestInterceptor, multi: true },
    { provide: LOCALE_ID, useValue: 'de-CH' },
    provideAppInitializer(LanguageAppInitializer),
  ],
})
export class CoreModule {
  static forRoot({ settings, navigation_items }: CoreConfig): ModuleWithProviders<CoreModule> {
    return {
      ngModule: CoreModule,
      providers: [
        { provide: NAVIGATION_ITEM_LOADER, useValue: navigation_items, multi: true },
        { provide: SETTINGS_LOADER, useValue: settings, multi: true },
      ],
    };
  }

  /** For a feature module, which registers its name or itself. */
  static forChild(
    { navigation_items }: Pick<CoreConfig, 'navigation_items'>,
    module: string | Type<unknown>,
  ): ModuleWithProviders<CoreModule> {
    return {
      ngModule: CoreModule,
      providers: [
        { provide: NAVIGATION_ITEM_LOADER, useValue: navigation_items, multi: true },
        { provide: MODULES_LOADER, useValue: module, multi: true },
      ],
    };
  }
}

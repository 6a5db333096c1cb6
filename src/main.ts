/*
 * Starts the Angular app when the bridge reports the device ready.
 */
import { platformBrowser } from '@angular/platform-browser';

import { startBrowserBridge } from '@core/bridge/browser-bridge';
import { PlatformReady } from '@core/bridge/platform-ready';
import { AppModule } from './app/app.module';

PlatformReady.deviceready.subscribe(() => {
  platformBrowser()
    .bootstrapModule(AppModule)
    .catch((error: unknown) => console.error(error));
});
// The subscription above is already in place, should this call raise the signal.
startBrowserBridge();

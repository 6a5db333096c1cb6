import { platformBrowser } from '@angular/platform-browser';

import { AppModule } from './app/app.module';
import { startBrowserBridge } from './app/core/bridge/browser-bridge';
import { PlatformReady } from './app/core/platform-ready';

PlatformReady.deviceready.subscribe(() => {
  platformBrowser()
    .bootstrapModule(AppModule)
    .catch((error: unknown) => console.error(error));
});
startBrowserBridge();

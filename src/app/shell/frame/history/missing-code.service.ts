import { ErrorHandler, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, NavigationError, Router } from '@angular/router';

import { reloadApp } from '@core/reload-app';
import { RoutePaths } from '@core/route-paths';
import { MessageService } from '../../page/message.service';
import { Question } from '../../page/question';

/** Holds the address for which the app has been loaded anew, until that page has opened. */
const RELOAD_KEY = 'zentory_reloaded_for';
const PROBE_TIME = 5000;

/**
 * Steps in when the code of a page can't be fetched. If the server answers, a new version of the
 * app has replaced its files, and the app is loaded anew; otherwise the user is told.
 */
@Service()
export class MissingCodeService {
  private readonly _errorHandler = inject(ErrorHandler);
  private readonly _messageService = inject(MessageService);
  private readonly _router = inject(Router);

  private readonly _question = new Question();

  constructor() {
    this._router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
      if (event instanceof NavigationEnd && event.url === reloadedFor()) {
        sessionStorage.removeItem(RELOAD_KEY);
      } else if (event instanceof NavigationError && isFailedImport(event.error)) {
        void this._recover(event.url);
      } else if (event instanceof NavigationError) {
        this._errorHandler.handleError(event.error);
      }
    });
  }

  /** For a part of a page whose code didn't come. */
  async tell(): Promise<void> {
    if (!(await this.offerNewVersion())) {
      this._messageService.tellProblem();
    }
  }

  /** Offers to load the new version of the app if there is one, and says whether there is. */
  async offerNewVersion(): Promise<boolean> {
    const isReplaced = await isVersionReplaced();
    if (isReplaced) {
      this._question.confirm$('new_version').subscribe(() => location.reload());
    }
    return isReplaced;
  }

  private async _recover(address: string): Promise<void> {
    let hasTyped = false;
    // The user has agreed to lose what there was, but not what they begin while the server is asked.
    document.addEventListener('input', () => (hasTyped = true), { capture: true, once: true });
    const isLogin = address === `/${RoutePaths.userLogin}`;
    const logoutPage = `/${RoutePaths.userLogout}`;
    if (isLogin && this._router.url !== logoutPage) {
      // The logout page shows nothing of the user, and opens the login page by itself.
      await this._router.navigateByUrl(logoutPage, { skipLocationChange: true });
    } else if (reloadedFor() !== address && (await isAppServed()) && markReload(address)) {
      history.replaceState(null, '', `${location.pathname}${location.search}#${address}`);
      if (hasTyped) {
        location.reload();
      } else {
        reloadApp();
      }
    } else if (!isLogin) {
      if (!this._router.lastSuccessfulNavigation()) {
        await this._router.navigateByUrl('/', { replaceUrl: true });
      }
      this._messageService.tellProblem();
    }
  }
}

/** Each browser has its own words for it. */
function isFailedImport(error: unknown): boolean {
  return error instanceof TypeError && /imported module|importing a module/i.test(error.message);
}

/** A reload without a connection would end on the browser's error page. */
async function isAppServed(): Promise<boolean> {
  try {
    const signal = AbortSignal.timeout(PROBE_TIME);
    return (await fetch(location.pathname, { method: 'HEAD', cache: 'no-store', signal })).ok;
  } catch {
    return false;
  }
}

/** The start page names the script of the version that is served now. */
async function isVersionReplaced(): Promise<boolean> {
  const script = document.querySelector('script[type=module][src]')?.getAttribute('src');
  try {
    const signal = AbortSignal.timeout(PROBE_TIME);
    const answer = await fetch(location.pathname, { cache: 'no-store', signal });
    const page = await answer.text();
    return !!script && page.includes('<app-root') && !page.includes(script);
  } catch {
    return false;
  }
}

function reloadedFor(): string | null {
  try {
    return sessionStorage.getItem(RELOAD_KEY);
  } catch {
    return null;
  }
}

/** Without the mark, the app might be loaded again and again. */
function markReload(address: string): boolean {
  try {
    sessionStorage.setItem(RELOAD_KEY, address);
    return true;
  } catch {
    return false;
  }
}

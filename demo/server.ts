import { existsSync } from 'node:fs';
import { setTimeout as delay } from 'node:timers/promises';

import compress from '@fastify/compress';
import multipart from '@fastify/multipart';
import serveFiles from '@fastify/static';
import fastify, { type FastifyInstance, type FastifyReply, type FastifyRequest } from 'fastify';

import { accountRoutes } from './account/account.ts';
import { hubRoutes } from './account/hub.ts';
import { loginRoutes } from './account/login.ts';
import { privacyRoutes, refuseWithoutAgreement } from './account/privacy.ts';
import { profileRoutes } from './account/profile.ts';
import { pushExceptionRoutes } from './account/push-exceptions.ts';
import { recoveryRoutes } from './account/recovery.ts';
import { imageRoutes } from './attachments/images.ts';
import { chatRoutes } from './chat/chat.ts';
import { cardRoutes } from './contacts/card-routes.ts';
import { contactRoutes } from './contacts/contacts.ts';
import { reportRoutes } from './contacts/reports.ts';
import { docsRoutes } from './docs/docs.ts';
import { formRoutes } from './forms/forms.ts';
import { type CompanySize, Installation } from './frame/installation.ts';
import { mediaRoutes } from './frame/media.ts';
import { sendRefusal } from './frame/refuse.ts';
import { newsRoutes } from './news/news.ts';
import { notificationRoutes } from './notifications/notifications.ts';
import type { Person } from './people.ts';
import { pollRoutes } from './polls/polls.ts';
import { settingsRoutes } from './system/settings.ts';
import { systemRoutes } from './system/system.ts';
import { translateRoutes } from './system/translate.ts';
import { timelineRoutes } from './timeline/timeline.ts';

declare module 'fastify' {
  interface FastifyRequest {
    installation: Installation;
    /** Who sends the request; for a public route it may be nobody. */
    person: Person;
  }

  interface FastifyContextConfig {
    /** Answered without a login, too. */
    isPublic?: boolean;
  }
}

/** Something that happens to the next request whose address holds `path`. */
export interface Mishap {
  readonly path: string;
  /** Only requests of this method, such as "POST". */
  readonly method?: string;
  /** Answers with this status instead. */
  readonly status?: number;
  readonly body?: unknown;
  /** Milliseconds that the answer comes late. */
  readonly delay?: number;
  /** No answer ever comes. */
  readonly hangs?: boolean;
  /** How often it happens; once by default. */
  readonly times?: number;
}

export interface DemoOptions extends CompanySize {
  /** A central login for two companies, instead of one company. */
  readonly isHub?: boolean;
}

const FEATURES = [
  systemRoutes,
  settingsRoutes,
  accountRoutes,
  profileRoutes,
  pushExceptionRoutes,
  recoveryRoutes,
  privacyRoutes,
  imageRoutes,
  contactRoutes,
  reportRoutes,
  cardRoutes,
  newsRoutes,
  chatRoutes,
  notificationRoutes,
  formRoutes,
  pollRoutes,
  docsRoutes,
  translateRoutes,
  timelineRoutes,
];
const UPLOAD_LIMIT = 50 * 1024 * 1024;
// The app names every post that it holds when it asks for their counts.
const ADDRESS_LIMIT = 256 * 1024;

const PREFLIGHT_HEADERS = {
  'Access-Control-Allow-Methods': 'GET, POST, PUT, DELETE',
  'Access-Control-Allow-Headers': 'Authorization, Content-Type, Zentory-App-Version',
  'Access-Control-Max-Age': '7200',
};

/** A small installation: it serves the app and the REST paths that the app talks to. */
export class DemoServer {
  private readonly _app = fastify({
    bodyLimit: UPLOAD_LIMIT,
    http: { maxHeaderSize: ADDRESS_LIMIT },
    forceCloseConnections: true,
  });
  private readonly _companies: readonly string[];
  private readonly _size: CompanySize;

  /** The requests for which there is no route, as method and address. */
  readonly unknownRequests: string[] = [];

  private _installations: readonly Installation[] = [];
  private _mishaps: readonly Mishap[] = [];
  private _appOrigin: string | null = null;

  constructor({ isHub = false, ...size }: DemoOptions = {}) {
    this._size = size;
    this._companies = isHub ? ['Seeblick AG', 'Bergwerk GmbH'] : ['Seeblick AG'];
    this.reset();
    this._app.register(compress, { encodings: ['gzip'] });
    this._app.setNotFoundHandler((request, reply) => {
      this.unknownRequests.push(`${request.method} ${request.url}`);
      return reply.code(404).send({ detail: 'no such route' });
    });
    // A group names each of its people in a part of its own.
    this._app.register(multipart, { limits: { fileSize: UPLOAD_LIMIT, parts: Infinity } });
    this._app.addHook('onRequest', (request, reply) => this._admitApp(request, reply));
    this._app.addHook('onRequest', (request, reply) => this._interfere(request, reply));
    this._companies.forEach((_, index) => {
      const address = isHub ? `/companies/${index + 1}` : '';
      this._app.register((company) => this._addCompany(company, index), { prefix: address });
    });
    this._app.register(
      mediaRoutes(() => this._installations),
      { prefix: '/media' },
    );
    if (isHub) {
      this._app.register(hubRoutes(this._companies, () => this._installations));
    }
    // Browsers ask for it when they show a file in a window of its own.
    this._app.get('/favicon.ico', (_request, reply) => reply.code(204).send());
    this._serveApp(isHub ? 'hub' : 'app');
  }

  /** The first company, or the one of that index. */
  installation(index = 0): Installation {
    return this._installations[index] as Installation;
  }

  /** Starts anew, as on the first day. */
  reset(): void {
    this._installations = this._companies.map(() => new Installation(this._size));
    this._mishaps = [];
  }

  /** Lets something go wrong, to see how the app copes. */
  addMishap(mishap: Mishap): void {
    this._mishaps = [...this._mishaps, mishap];
  }

  /** Some mishap still waits for its request. */
  get hasMishaps(): boolean {
    return this._mishaps.length > 0;
  }

  /** Answers an app that another web server delivers. */
  allowOrigin(origin: string): void {
    this._appOrigin = origin;
  }

  /** Gives the address under which it answers. */
  listen(port = 0): Promise<string> {
    return this._app.listen({ port, host: '127.0.0.1' });
  }

  close(): Promise<void> {
    return this._app.close();
  }

  private _addCompany(company: FastifyInstance, index: number): void {
    company.addHook('onRequest', async (request) => {
      request.installation = this.installation(index);
      request.person = request.installation.personOf(request.headers.authorization) as Person;
    });
    company.register(loginRoutes);
    company.register(
      async (api) => {
        api.setErrorHandler(sendRefusal);
        acceptEmptyBodies(api);
        api.addHook('onRequest', refuseStrangers);
        api.addHook('onRequest', refuseWithoutAgreement);
        await Promise.all(FEATURES.map((feature) => api.register(feature)));
      },
      { prefix: '/api' },
    );
  }

  private async _admitApp({ headers, method }: FastifyRequest, reply: FastifyReply): Promise<void> {
    if (headers.origin !== this._appOrigin) {
      return;
    }
    reply.header('Access-Control-Allow-Origin', this._appOrigin);
    if (method === 'OPTIONS') {
      await reply.code(204).headers(PREFLIGHT_HEADERS).send();
    }
  }

  private async _interfere(request: FastifyRequest, reply: FastifyReply): Promise<void> {
    const mishap = this._mishaps.find(
      ({ path, method = request.method }) =>
        request.url.includes(path) && method === request.method,
    );
    if (!mishap) {
      return;
    }
    const { times = 1 } = mishap;
    this._mishaps = this._mishaps.flatMap((other) => {
      if (other !== mishap) {
        return [other];
      }
      return times > 1 ? [{ ...mishap, times: times - 1 }] : [];
    });
    await delay(mishap.delay ?? 0);
    if (mishap.hangs) {
      reply.hijack();
    } else if (mishap.status) {
      await reply.code(mishap.status).send(mishap.body ?? {});
    }
  }

  private _serveApp(build: string): void {
    const root = new URL(`../dist/${build}/`, import.meta.url).pathname;
    if (existsSync(root)) {
      this._app.register(serveFiles, { root, cacheControl: false, setHeaders: allowCaching });
    }
  }
}

/** A file with a hash in its name never changes. An icon has to be there without a connection, too. */
function allowCaching(reply: FastifyReply, path: string): void {
  const hasHash = /-[\w-]{8}\.(js|css)$/.test(path);
  const isAsset = /\/dist\/\w+\/assets\//.test(path);
  const others = isAsset ? 'public, max-age=86400' : 'no-cache';
  reply.header('Cache-Control', hasHash ? 'public, max-age=31536000, immutable' : others);
}

async function refuseStrangers(request: FastifyRequest, reply: FastifyReply): Promise<void> {
  if (!request.person && !request.routeOptions.config.isPublic) {
    await reply.code(401).send({ detail: 'not logged in' });
  }
}

/** The app says that it sends JSON even where it sends nothing. */
function acceptEmptyBodies(api: FastifyInstance): void {
  const readJson = api.getDefaultJsonParser('error', 'error');
  api.addContentTypeParser<string>(
    'application/json',
    { parseAs: 'string' },
    (request, body, done) => (!body ? done(null) : readJson(request, body, done)),
  );
}

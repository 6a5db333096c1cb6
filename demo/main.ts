/*
 * Starts a demo server with the hub mode, port and number of posts taken from the command line,
 * then prints its address and the accounts to sign in with. The past comments are told of before
 * the server listens, and a timer keeps adding a colleague's post while the process runs.
 */
import { parseArgs } from 'node:util';

import { newsOf } from './news/state.ts';
import { tellOfPastComments } from './notifications/story.ts';
import { DEMO_PASSWORD } from './people.ts';
import { DemoServer } from './server.ts';

/** Milliseconds until a colleague posts something again. */
const NEWS_INTERVAL = 2 * 60_000;

const { values } = parseArgs({
  options: {
    hub: { type: 'boolean', default: false },
    port: { type: 'string', default: '4300' },
    posts: { type: 'string', default: '300' },
  },
});

const server = new DemoServer({ isHub: values.hub, posts: Number(values.posts) });
tellOfPastComments(server.installation());
const address = await server.listen(Number(values.port));
// The installation is asked for at each tick, so the post goes to whichever one the server returns
// then.
setInterval(() => newsOf(server.installation()).addColleaguePost(), NEWS_INTERVAL);
console.log(`
Zentory runs at ${address}${values.hub ? ' (central login for two companies)' : ''}

Sign in with the password "${DEMO_PASSWORD}" as
  anna    administrator
  bruno   editor, speaks French
  carla   member, speaks English
  nino    has never logged in
  petra   whose password has expired ("Forgot password" mails a new one)

Mails appear here instead of going out.

Ctrl+C ends it; what was typed is gone then.
`);

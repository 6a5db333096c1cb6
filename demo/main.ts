import { parseArgs } from 'node:util';

import { DEMO_PASSWORD } from './people.ts';
import { DemoServer } from './server.ts';

const { values } = parseArgs({
  options: { hub: { type: 'boolean', default: false }, port: { type: 'string', default: '4300' } },
});

const address = await new DemoServer({ isHub: values.hub }).listen(Number(values.port));
console.log(`
Zentory runs at ${address}${values.hub ? ' (central login for two companies)' : ''}

Sign in with the password "${DEMO_PASSWORD}" as
  anna    administrator
  bruno   editor, speaks French
  carla   member, speaks English
  nino    has never logged in
  petra   whose password has expired

Ctrl+C ends it; what was typed is gone then.
`);

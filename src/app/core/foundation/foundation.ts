/**
 * The whole library. It starts the tracker and the event bus, so whoever only writes log lines
 * imports `logger.ts` instead, and the rest stays out of what the app loads.
 */
export { ConfigLink } from './api';
export * from './create-service';
export * from './logger';
export * from './manager';
export * from './specification';
export * from './store';
export * from './tracker';

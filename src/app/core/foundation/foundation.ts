/**
 * The whole library. It starts the tracker and the event bus, so whoever only writes log lines
 * imports `logger.ts` instead, and the rest stays out of what the app loads.
 */
export { ConfigLink } from './bus/api';
export * from './create-service';
export * from './logger';
export * from './bus/manager';
export * from './bus/specification';
export * from './state/store';
export * from './state/tracker';

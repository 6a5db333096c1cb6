import { inject, InjectionToken, Service, Type } from '@angular/core';

/** What a feature module registers: its name, or its class. */
export const MODULES_LOADER = new InjectionToken<readonly unknown[]>('MODULES_LOADER');

/** Knows which feature modules this build has. */
@Service()
export class ModulesService {
  readonly registeredModules: readonly string[] = inject(MODULES_LOADER).flatMap(nameOf);

  moduleExists(name: string): boolean {
    return this.registeredModules.includes(name);
  }
}

function nameOf(module: unknown): string[] {
  if (typeof module === 'string') {
    return [module];
  }
  return typeof module === 'function' ? [(module as Type<unknown>).name] : [];
}

import { randomUuid } from '../uuid';

const NO_NAME = 'UNKNOWN';

/** Keeps the first value that is given to it. */
export class ONCE<T> {
  private _value: T | undefined;

  get value(): T | undefined {
    return this._value;
  }

  set value(value: T | undefined) {
    this._value ||= value;
  }
}

export interface SpecificationOptions {
  readonly custom_uuid?: string;
  readonly description?: string;
  readonly sample_data?: unknown;
}

/** A named key; its name is that of the property under which it stands in its registry object. */
export class SpecificationPrototype {
  /** The keys by name. */
  static readonly StaticNameMap = new Map<string, string>();

  readonly uuid: string;
  readonly description: string;
  readonly sample_data: unknown;
  /** The registry object. */
  readonly extendedObj = new ONCE<object>();
  private readonly _name = new ONCE<string>();

  constructor({
    custom_uuid = randomUuid(),
    description = '',
    sample_data,
  }: SpecificationOptions = {}) {
    this.uuid = custom_uuid;
    this.description = description;
    this.sample_data = sample_data;
  }

  static getKeyFromName(name = ''): string | undefined {
    return this.StaticNameMap.get(name);
  }

  get name(): string {
    return this._name.value ?? this.getNamePrototype();
  }

  /** Registers the name for the owner's key once the registry object stands. */
  init(owner: SpecificationPrototype, registry: object): void {
    this.extendedObj.value = registry;
    setTimeout(() => {
      this._name.value = this.getNamePrototype();
      SpecificationPrototype.StaticNameMap.set(this.name, owner.getKey());
    });
  }

  getKey(): string {
    return this.uuid;
  }

  /** The name as the registry object has it now. */
  getNamePrototype(): string {
    const entries = Object.entries(this.extendedObj.value ?? {});
    return entries.find(([, value]) => value === this)?.[0] ?? NO_NAME;
  }

  toString(): string {
    return this.name;
  }
}

/** Names a subject of requests. */
export class CloudSpecificationPrototype extends SpecificationPrototype {
  readonly isCloudSpecificationPrototype = true;
}

export function instanceOfCloudEvent(value: unknown): boolean {
  return (
    typeof value === 'object' &&
    value !== null &&
    ['id', 'subject', 'time', 'data'].every((field) => field in value)
  );
}

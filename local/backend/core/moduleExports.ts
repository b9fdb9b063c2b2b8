import type * as module from './module.ts';
import type { Table } from './schema.ts';

export type ModuleExport =
  | Table
  | module.Procedure
  | module.ServerlessFunction
  | module.Bucket
  | module.PrivateTopic
  | module.Seed
  | module.NewUserHook
  | module.RegistrationHook
  | module.TimedJob;
type Kind = ModuleExport['kind'];
type OfKind<K extends Kind> = Extract<ModuleExport, { kind: K }>;
type NamedKind = Extract<ModuleExport, { name: string }>['kind'];

const kinds: Record<Kind, true> = {
  table: true,
  procedure: true,
  function: true,
  bucket: true,
  topic: true,
  seed: true,
  'new user': true,
  registration: true,
  'timed job': true,
};

export function exportsOf(module: Readonly<Record<string, unknown>>): ModuleExport[] {
  return Object.entries(module).flatMap(([name, value]) => {
    if (!isModuleExport(value)) return [];
    if (value.kind === 'table' || value.kind === 'procedure') value.name = name;
    return value;
  });
}

function isModuleExport(value: unknown): value is ModuleExport {
  return typeof value === 'object' && value !== null && 'kind' in value && Object.hasOwn(kinds, String(value.kind));
}

export function ofKind<K extends Kind>(modules: readonly ModuleExport[], kind: K): OfKind<K>[] {
  return modules.filter((one): one is OfKind<K> => one.kind === kind);
}

export function byName<K extends NamedKind>(modules: readonly ModuleExport[], kind: K): Map<string, OfKind<K>> {
  const named = new Map<string, ModuleExport>();
  for (const one of modules) {
    if (one.kind !== kind || !('name' in one)) continue;
    if (named.has(one.name)) throw new Error(`Two modules export the ${kind} "${one.name}".`);
    named.set(one.name, one);
  }
  return named as Map<string, OfKind<K>>;
}

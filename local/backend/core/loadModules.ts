import { readdir } from 'node:fs/promises';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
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

/** Everything below the folder that a file exports for the backend, in the order of the files' paths. */
export async function loadModules(folder: string): Promise<ModuleExport[]> {
  const paths = (await readdir(folder, { recursive: true })).filter(path => /(?<!\.test|\.d)\.ts$/.test(path)).sort();
  const exported: ModuleExport[] = [];
  // One after the other: of modules that import each other, Vitest hands half-finished ones to whoever asks meanwhile.
  for (const path of paths) exported.push(...exportsOf(await import(pathToFileURL(join(folder, path)).href)));
  return exported;
}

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

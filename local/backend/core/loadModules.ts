import { readdir } from 'node:fs/promises';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { exportsOf, type ModuleExport } from './moduleExports.ts';

/** Everything below the folder that a file exports for the backend, in the order of the files' paths. */
export async function loadModules(folder: string): Promise<ModuleExport[]> {
  const paths = (await readdir(folder, { recursive: true })).filter(path => /(?<!\.test|\.d)\.ts$/.test(path)).sort();
  const exported: ModuleExport[] = [];
  // One after the other: of modules that import each other, Vitest hands half-finished ones to whoever asks meanwhile.
  for (const path of paths) exported.push(...exportsOf(await import(pathToFileURL(join(folder, path)).href)));
  return exported;
}

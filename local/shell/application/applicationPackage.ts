import { existsSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';

interface ApplicationPackage {
  folder: string;
  name: string;
  version: string;
}

/** The package that holds the host's entry script, as Electron finds it for `electron .`. */
function findPackage(folder: string): ApplicationPackage {
  const file = join(folder, 'package.json');
  if (existsSync(file)) {
    const { productName, name = 'Electron', version = '' } = JSON.parse(readFileSync(file, 'utf8'));
    return { folder, name: productName ?? name, version };
  }
  const parent = dirname(folder);
  return parent === folder ? { folder, name: 'Electron', version: '' } : findPackage(parent);
}

/** A test runner's own script says nothing about the application. */
const entry = process.argv[1]?.includes('node_modules') ? undefined : process.argv[1];

export const applicationPackage = findPackage(entry ? dirname(entry) : process.cwd());

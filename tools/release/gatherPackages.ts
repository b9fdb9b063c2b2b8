import { cpSync, existsSync, readFileSync } from 'node:fs';
import { dirname, join, relative } from 'node:path';

interface Manifest {
  dependencies?: Record<string, string>;
  optionalDependencies?: Record<string, string>;
}

const readManifest = (folder: string): Manifest => JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'));

/** The folder that a package's own import of another one leads to. */
function findPackage(name: string, from: string): string | undefined {
  const found = join(from, 'node_modules', name);
  if (existsSync(join(found, 'package.json'))) return found;
  return dirname(from) === from ? undefined : findPackage(name, dirname(from));
}

/** Where the packages lie that the host loads while it runs, with all that they need themselves. */
export function findHostPackages(root = process.cwd()): string[] {
  const found = new Set<string>();
  function visit(folder: string, { dependencies = {}, optionalDependencies = {} }: Manifest) {
    for (const name of Object.keys({ ...dependencies, ...optionalDependencies })) {
      const place = findPackage(name, folder);
      // Such as the same program for another system.
      if (!place && name in optionalDependencies) continue;
      if (!place) throw new Error(`${name}, which ${relative(root, folder)} needs, isn't installed.`);
      if (found.has(place)) continue;
      found.add(place);
      visit(place, readManifest(place));
    }
  }
  // What the project itself may do without serves those who build it.
  const { dependencies = {} } = readManifest(root);
  visit(root, { dependencies });
  return [...found].sort();
}

/** Copies packages to the places where they find each other. */
export function copyPackages(packages: string[], target: string, root = process.cwd()) {
  for (const folder of packages)
    cpSync(folder, join(target, relative(root, folder)), {
      recursive: true,
      // Those inside come by themselves, if they are needed.
      filter: source => !relative(folder, source).startsWith('node_modules'),
    });
}

import { cpSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join, relative, resolve } from 'node:path';
import { bundledPackagesFile } from './bundledPackages.ts';
import type { Release } from './describeRelease.ts';
import { copyPackages, findHostPackages } from './gatherPackages.ts';
import { noticesFile } from './installerOptions.ts';
import { writeNotices } from './writeNotices.ts';

/** What lies beside the built application and serves only those who build it, or lies outside of its archive. */
const leftOut = ['builtFrom.txt', bundledPackagesFile, 'kit', 'ops-center', 'tests'];
/** Earlier builds may have left it there. */
const developersOnly = readdirSync('assets/development');

/** Puts together what people install: the built application, the packages that its host loads, and who made them. */
export function gatherApplication(folder: string, release: Release) {
  const { name, type, main, dependencies } = JSON.parse(readFileSync('package.json', 'utf8'));
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  const unwanted = [...leftOut, ...(release.zuvanReleaseChannel === 'dev' ? [] : developersOnly)];
  const isWanted = (source: string) => !unwanted.includes(relative('dist', source)) && !source.endsWith('.map');
  cpSync('dist', join(folder, 'dist'), { recursive: true, filter: isWanted });
  cpSync('assets/brand', join(folder, 'assets/brand'), { recursive: true });
  const packages = findHostPackages();
  copyPackages(packages, folder);
  const bundled: string[] = JSON.parse(readFileSync(join('dist', bundledPackagesFile), 'utf8'));
  const bundledFolders = bundled.map(name => resolve('node_modules', name));
  writeFileSync(join(folder, noticesFile), writeNotices([...packages, ...bundledFolders]));
  const manifest = { name, type, main, dependencies, description: 'Corvela', author: 'Corvela', ...release };
  writeFileSync(join(folder, 'package.json'), JSON.stringify(manifest, null, 2));
}

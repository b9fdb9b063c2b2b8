import type { Plugin } from 'vite';

/** Where the build notes them for the notices of a release. */
export const bundledPackagesFile = 'bundledPackages.json';

/** What the build writes itself is made from these. */
const drawnFrom: Record<string, string[]> = {
  'icon-drawings': ['@phosphor-icons/core'],
  'first-icon-drawings': ['@phosphor-icons/core'],
  'emoji-keys': ['@lobehub/fluent-emoji-3d'],
  'emoji-table': ['emojibase-data', 'cldr-annotations-full', 'cldr-annotations-derived-full'],
  'emoji-words': ['cldr-annotations-full', 'cldr-annotations-derived-full'],
};

const packageName = /.*node_modules\/((?:@[^/]+\/)?[^/]+)\//;

function packagesOf(module: string): string[] {
  const [, written] = /^\0virtual:([^/]+)/.exec(module) ?? [];
  if (written === undefined) return packageName.exec(module)?.slice(1) ?? [];
  const packages = drawnFrom[written];
  if (!packages) throw new Error(`Say in tools/release/bundledPackages.ts what "virtual:${written}" is made from.`);
  return packages;
}

/** Notes which packages have really gone into the pages, with their fonts and drawings. */
export const bundledPackages = (): Plugin => ({
  name: 'bundled-packages',
  apply: 'build',
  generateBundle(_options, bundle) {
    const parts = Object.values(bundle).flatMap(file =>
      file.type === 'chunk' ? file.moduleIds : file.originalFileNames,
    );
    const names = new Set(parts.flatMap(packagesOf));
    this.emitFile({ type: 'asset', fileName: bundledPackagesFile, source: JSON.stringify([...names].sort()) });
  },
});

import { resolve } from 'node:path';

type Context = {
  getModuleInfo(
    module: string,
  ): { readonly importedIds: readonly string[]; readonly dynamicallyImportedIds: readonly string[] } | null;
};

/** What every window loads late by itself. */
const layers = resolve('pages/ui/layers');
const smallWindows = resolve('pages/companion');

/** Names the file of what small windows need too, so that they show a conversation without loading the workspace. */
export function sharedByWindows(): (module: string, context: Context) => string | null {
  let needed: Set<string> | undefined;
  return (module, context) => {
    needed ??= neededBySmallWindows(context);
    return needed.has(module) ? 'windows' : null;
  };
}

function neededBySmallWindows(context: Context): Set<string> {
  const walk = (start: string, folders: readonly string[]) => {
    const found = new Set([resolve(start)]);
    for (const module of found) {
      const { importedIds = [], dynamicallyImportedIds = [] } = context.getModuleInfo(module) ?? {};
      const late = dynamicallyImportedIds.filter(id => folders.some(folder => id.startsWith(folder)));
      for (const next of [...importedIds, ...late]) found.add(next);
    }
    return found;
  };
  const workspace = walk('pages/app/start/SignedIn.tsx', [layers]);
  return walk('pages/app/start/SmallWindow.tsx', [layers, smallWindows]).intersection(workspace);
}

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
  const walk = (starts: readonly string[], folders: readonly string[]) => {
    const found = new Set(starts.map(start => resolve('pages', start)));
    for (const module of found) {
      const { importedIds = [], dynamicallyImportedIds = [] } = context.getModuleInfo(module) ?? {};
      const late = dynamicallyImportedIds.filter(id => folders.some(folder => id.startsWith(folder)));
      for (const next of [...importedIds, ...late]) found.add(next);
    }
    return found;
  };
  const workspace = walk(['app/start/SignedIn.tsx'], [layers]);
  // The list of conversations lies in one file with what one of them shows.
  const starts = ['app/start/SmallWindow.tsx', 'direct/screen/DirectMessagesView.tsx'];
  const small = walk(starts, [layers, smallWindows]);
  return new Set([...small].filter(module => workspace.has(module)));
}

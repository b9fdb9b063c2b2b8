import { createContext, type ReactNode, use } from 'react';
import type { ReadableStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import type { Shell } from '../kernel/shell.ts';

const ShellContext = createContext<Shell | null>(null);

export function ShellProvider({ shell, children }: { shell: Shell; children: ReactNode }) {
  return <ShellContext value={shell}>{children}</ShellContext>;
}

/** The shell never changes, so reading it never draws a component again. */
export function useShell(): Shell {
  const shell = use(ShellContext);
  if (!shell) throw new Error('This component stands outside the shell.');
  return shell;
}

/** Draws the component again only when the selected part changes: `useShellValue(s => s.navigation, n => n.view)`. */
export function useShellValue<State>(pick: (shell: Shell) => ReadableStore<State>): State;
export function useShellValue<State, Part>(
  pick: (shell: Shell) => ReadableStore<State>,
  select: (state: State) => Part,
): Part;
export function useShellValue<State>(
  pick: (shell: Shell) => ReadableStore<State>,
  select: (state: State) => unknown = state => state,
): unknown {
  return useStoreValue(pick(useShell()), select);
}

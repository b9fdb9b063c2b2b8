import { useEffect } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { savedMessageService } from './savedMessageService.ts';

/** Loads what the person has saved into the service's cache once it is wanted, and follows what other windows save. */
export function useSavedMessages(isWanted = true) {
  const saved = useShell().use(savedMessageService);
  const loaded = useLoaded(isWanted ? 'saved' : undefined, saved.getSavedMessages);
  const { reload } = loaded;
  useEffect(() => saved.subscribe(reload), [saved, reload]);
  return loaded;
}

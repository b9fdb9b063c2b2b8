import { useEffect } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { savedMessageService } from './savedMessageService.ts';

/** Loads what somebody has saved into the service's cache, and follows what their other windows save. */
export function useSavedMessages(userId: string | null) {
  const loaded = useLoaded(userId ?? undefined, () => savedMessageService.getSavedMessages(userId));
  const { reload } = loaded;
  useEffect(() => savedMessageService.subscribe(reload), [reload]);
  return loaded;
}

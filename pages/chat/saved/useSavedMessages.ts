import { useCallback, useEffect, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { savedMessageService } from './savedMessageService.ts';

/** Loads what somebody has saved, and follows what their other windows save. `saved` is missing when it can't be read. */
export function useSavedMessages(userId: string | null) {
  const saved = useStoreValue(savedMessageService.cache);
  const [isLoading, setLoading] = useState(true);
  const load = useCallback(async () => {
    setLoading(true);
    await savedMessageService.getSavedMessages(userId);
    setLoading(false);
  }, [userId]);
  useEffect(() => {
    void load();
    return savedMessageService.subscribe(() => void load());
  }, [load]);
  return { saved, isLoading, load };
}

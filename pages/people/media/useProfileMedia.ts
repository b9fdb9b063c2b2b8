import { useCallback, useSyncExternalStore } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { ProfileMediaSnapshot } from './mediaRecord.ts';
import { profileMedia } from './profileMedia.ts';

const nobody: ProfileMediaSnapshot = { state: 'idle', record: null };

/** Somebody's pictures, names and verification as they are now, also after a change in another window. */
export function useProfileMedia(userId: string | null | undefined): ProfileMediaSnapshot {
  const media = useShell().use(profileMedia);
  const subscribe = useCallback(
    (listener: () => void) => (userId ? media.subscribe(userId, listener) : () => {}),
    [media, userId],
  );
  return useSyncExternalStore(subscribe, () => (userId ? media.getSnapshot(userId) : nobody));
}

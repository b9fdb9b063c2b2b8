import { useCallback, useSyncExternalStore } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { ProfileMediaSnapshot } from './mediaRecord.ts';
import { profileMedia } from './profileMedia.ts';

const nobody: ProfileMediaSnapshot = { state: 'idle', record: null };

/** Somebody's pictures, names and verification as they are now, also after a change in another window. */
export const useProfileMedia = (userId: string | null | undefined): ProfileMediaSnapshot =>
  useSnapshot(userId, 'subscribe');

/** The same for what stands beside somebody's face: a long list asks only for the faces that people see. */
export const useKnownProfileMedia = (userId: string | null | undefined): ProfileMediaSnapshot =>
  useSnapshot(userId, 'overhear');

function useSnapshot(userId: string | null | undefined, way: 'subscribe' | 'overhear'): ProfileMediaSnapshot {
  const media = useShell().use(profileMedia);
  const subscribe = useCallback(
    (listener: () => void) => (userId ? media[way](userId, listener) : () => {}),
    [media, userId, way],
  );
  return useSyncExternalStore(subscribe, () => (userId ? media.getSnapshot(userId) : nobody));
}

import { useCallback, useSyncExternalStore } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { ProfileMediaSnapshot } from './mediaRecord.ts';
import { profileMediaStore } from './profileMediaStore.ts';

const nobody: ProfileMediaSnapshot = { state: 'idle', record: null };

/** Somebody's pictures, names and verification as they are now, also after a change in another window. */
export const useProfileMedia = (userId: string | null | undefined): ProfileMediaSnapshot =>
  useSnapshot(userId, 'subscribe', snapshot => snapshot);

/** The same for what stands beside somebody's face: a long list asks only for the faces that people see. */
export const useKnownProfileMedia = (userId: string | null | undefined): ProfileMediaSnapshot =>
  useSnapshot(userId, 'overhear', snapshot => snapshot);

/** For whoever shows nothing else until the record has arrived: hundreds of faces are asked for without being drawn again. */
export const useKnownProfile = (userId: string | null | undefined): ProfileMediaSnapshot['record'] =>
  useSnapshot(userId, 'overhear', ({ record }) => record);

function useSnapshot<Part>(
  userId: string | null | undefined,
  way: 'subscribe' | 'overhear',
  select: (snapshot: ProfileMediaSnapshot) => Part,
): Part {
  const media = useShell().use(profileMediaStore);
  const subscribe = useCallback(
    (listener: () => void) => (userId ? media[way](userId, listener) : () => {}),
    [media, userId, way],
  );
  return useSyncExternalStore(subscribe, () => select(userId ? media.getSnapshot(userId) : nobody));
}

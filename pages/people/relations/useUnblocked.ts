import type { Loaded } from '#core/loading/useLoaded.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { blockedUserIds } from './blockedUserIds.ts';

interface Saying {
  /** Missing where it isn’t known. */
  readonly authorId?: string | null;
}

/** The same list without what people have said whom the reader has blocked. */
export function useUnblocked<Said extends Saying>(said: Loaded<readonly Said[]>): Loaded<readonly Said[]> {
  const blocked = useStoreValue(useShell().use(blockedUserIds));
  if (said.state !== 'there') return said;
  return { ...said, data: said.data.filter(({ authorId }) => !authorId || !blocked.includes(authorId)) };
}

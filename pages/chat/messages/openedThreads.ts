import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';

const storageKey = 'zuvan.openedThreads.v1';
const mostThreads = 500;

/** Which thread hangs on which message, of those that were opened on this device: not every backend tells. */
function createOpenedThreads(storage: Pick<PageStorage, 'readJson' | 'writeJson'> = localPageStorage) {
  const read = (): Readonly<Record<string, unknown>> => {
    const stored = storage.readJson(storageKey);
    return isRecord(stored) ? stored : {};
  };
  return {
    add(parentMessageId: string, threadId: string): void {
      const { [parentMessageId]: _, ...others } = read();
      const all = [...Object.entries(others), [parentMessageId, threadId] as const];
      storage.writeJson(storageKey, Object.fromEntries(all.slice(-mostThreads)));
    },
    /** By message. */
    list(messageIds: readonly string[]): ReadonlyMap<string, string> {
      const known = read();
      return new Map(
        messageIds.flatMap(id => {
          const threadId = known[id];
          return typeof threadId === 'string' ? [[id, threadId]] : [];
        }),
      );
    },
  };
}

export type OpenedThreads = ReturnType<typeof createOpenedThreads>;

export const openedThreads = createOpenedThreads();

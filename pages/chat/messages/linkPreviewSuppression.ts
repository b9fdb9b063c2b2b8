import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';

/** The messages that this device's user sent without the preview of their link. */
export interface LinkPreviewSuppression {
  /** Takes a message's id and, before it has one, its client message id. */
  add(id: string): void;
  has(messageId: string, clientMessageId?: string | null): boolean;
}

const storageKey = 'zuvan.linkPreviewSuppression.v1';
const mostIds = 500;

export function createLinkPreviewSuppression(
  storage: Pick<PageStorage, 'readJson' | 'writeJson'> = localPageStorage,
): LinkPreviewSuppression {
  const readIds = () => {
    const stored = storage.readJson(storageKey);
    return Array.isArray(stored) ? stored.filter(id => typeof id === 'string') : [];
  };
  let known: Set<string> | undefined;
  const load = () => {
    known ??= new Set(readIds());
    return known;
  };
  return {
    add(id) {
      load().add(id);
      storage.writeJson(storageKey, [...new Set([...readIds(), id])].slice(-mostIds));
    },
    has: (messageId, clientMessageId) => load().has(messageId) || load().has(clientMessageId ?? ''),
  };
}

export const linkPreviewSuppression = createLinkPreviewSuppression();

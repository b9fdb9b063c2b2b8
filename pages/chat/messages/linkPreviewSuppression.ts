import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { kept } from '#shell/kernel/kept.ts';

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
  const known = new Set(readIds());
  return {
    add(id) {
      known.add(id);
      storage.writeJson(storageKey, [...new Set([...readIds(), id])].slice(-mostIds));
    },
    has: (messageId, clientMessageId) => known.has(messageId) || known.has(clientMessageId ?? ''),
  };
}

export const linkPreviewSuppression = kept('linkPreviewSuppression', () => createLinkPreviewSuppression());

/*
 * Keeps the people found behind handles, by user id, and tells listeners whose entry was stored or
 * removed. Listeners get the id alone and read the new state with `get`, so each change is made
 * before it is told.
 */
import { createListeners } from '#core/state/listeners.ts';
import { kept } from '#shell/kernel/kept.ts';

/** Who stands behind a handle in a text. */
export interface MentionIdentity {
  readonly userId: string;
  readonly handle: string | null;
  readonly displayName: string | null;
  readonly accountState: 'ACTIVE' | 'SUSPENDED' | 'DELETED';
  /** The handle as it was written, when the person had it. */
  readonly requestedHandle: string | null;
}

export function createMentionIdentityCache() {
  const identities = new Map<string, MentionIdentity>();
  const listeners = createListeners<string>();
  const store = (identity: MentionIdentity) => void identities.set(identity.userId, identity);
  return {
    get: (userId: string): MentionIdentity | undefined => identities.get(userId),
    // Goes through all entries in the order they were first stored, and the first match wins. A
    // handle matches as it is now or as it was written.
    findByHandle: (handle: string): MentionIdentity | undefined =>
      [...identities.values()].find(identity => identity.handle === handle || identity.requestedHandle === handle),
    put(identity: MentionIdentity): void {
      store(identity);
      listeners.tell(identity.userId);
    },
    // All are stored before anybody is told, so a listener that looks up another person of the
    // same batch finds them.
    putMany(found: readonly MentionIdentity[]): void {
      found.forEach(store);
      for (const { userId } of found) listeners.tell(userId);
    },
    invalidate(userId: string): void {
      identities.delete(userId);
      listeners.tell(userId);
    },
    /** The listener hears whose identity has changed. */
    subscribe: listeners.add,
    // Listeners hear nothing of this, unlike `invalidate`.
    clear: (): void => identities.clear(),
  };
}

export type MentionIdentityCache = ReturnType<typeof createMentionIdentityCache>;

export const mentionIdentityCache = kept('mentionIdentityCache', createMentionIdentityCache);

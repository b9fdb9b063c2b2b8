import { createListeners } from '#core/state/listeners.ts';
import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { cutText } from '#core/values/cutText.ts';
import { isRecord } from '#core/values/isRecord.ts';

/** Whose draft, and for which channel or direct conversation. */
export type DraftScope = { readonly ownerUserId: string } & (
  | { readonly communityId: string; readonly channelId: string }
  | { readonly directConversationId: string }
);

interface MessageDraft {
  readonly text: string;
  readonly updatedAt: string;
}

/** What people have written and not sent yet. It survives a restart, up to its 4,000th character. */
export interface MessageDraftService {
  getDraft(scope: DraftScope): MessageDraft | undefined;
  /** A blank text clears the draft. */
  saveDraft(scope: DraftScope, text: string): void;
  setDraft(scope: DraftScope, text: string): void;
  clearDraft(scope: DraftScope): void;
  hasDraft(scope: DraftScope): boolean;
  /** The listener hears when a place gets a draft or loses it, not of each change of a text. */
  subscribe(listener: () => void): () => void;
}

interface StoredDraft extends MessageDraft {
  /** Absent in what earlier versions stored. */
  readonly ownerUserId?: string;
}

const storageKey = 'zuvan.messageDrafts.v1';
const longestStored = 4_000;

export function createMessageDraftService(
  storage: Pick<PageStorage, 'readJson' | 'writeJson'> = localPageStorage,
): MessageDraftService {
  /** Whole drafts by owner and place. Storage is read once, and written with each change. */
  let drafts: Map<string, MessageDraft> | undefined;
  const listeners = createListeners<void>();

  function load(): Map<string, MessageDraft> {
    drafts ??= new Map(
      Object.entries(readStored(storage)).map(([place, draft]) => [ownKey(place, draft.ownerUserId), draft]),
    );
    return drafts;
  }

  const keysOf = (scope: DraftScope) => [ownKey(placeOf(scope), scope.ownerUserId), ownKey(placeOf(scope))];
  const getDraft = (scope: DraftScope) => {
    const draft = keysOf(scope).flatMap(key => load().get(key) ?? [])[0];
    return draft && { text: draft.text, updatedAt: draft.updatedAt };
  };

  function clearDraft(scope: DraftScope): void {
    const known = load();
    const isKnown = keysOf(scope)
      .map(key => known.delete(key))
      .includes(true);
    const place = placeOf(scope);
    const { [place]: stored, ...others } = readStored(storage);
    if (stored && (stored.ownerUserId ?? scope.ownerUserId) === scope.ownerUserId) {
      storage.writeJson(storageKey, others);
    }
    if (isKnown) listeners.tell();
  }

  function saveDraft(scope: DraftScope, text: string): void {
    if (!text.trim()) {
      clearDraft(scope);
      return;
    }
    const isNew = getDraft(scope) === undefined;
    const draft = { text, updatedAt: new Date().toISOString() };
    load().set(ownKey(placeOf(scope), scope.ownerUserId), draft);
    const stored = { ...draft, text: cutText(text, longestStored), ownerUserId: scope.ownerUserId };
    // Another window may have stored drafts of its own meanwhile.
    storage.writeJson(storageKey, { ...readStored(storage), [placeOf(scope)]: stored });
    if (isNew) listeners.tell();
  }

  return {
    getDraft,
    saveDraft,
    setDraft: saveDraft,
    clearDraft,
    hasDraft: scope => getDraft(scope) !== undefined,
    subscribe: listeners.add,
  };
}

export const messageDraftService = createMessageDraftService();

const placeOf = (scope: DraftScope): string =>
  'channelId' in scope
    ? `community:${scope.communityId}:channel:${scope.channelId}`
    : `dm:${scope.directConversationId}`;

const ownKey = (place: string, ownerUserId = ''): string => `${ownerUserId} ${place}`;

function readStored(storage: Pick<PageStorage, 'readJson'>): Record<string, StoredDraft> {
  const stored = storage.readJson(storageKey);
  const drafts = Object.entries(isRecord(stored) ? stored : {}).filter(
    (entry): entry is [string, StoredDraft] => isRecord(entry[1]) && typeof entry[1].text === 'string',
  );
  return Object.fromEntries(drafts);
}

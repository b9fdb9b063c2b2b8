import { createListeners } from '#core/state/listeners.ts';
import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { cutText } from '#core/values/cutText.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { kept } from '#shell/kernel/kept.ts';

/** A channel or a direct conversation. */
export type DraftScope =
  { readonly communityId: string; readonly channelId: string } | { readonly directConversationId: string };

interface MessageDraft {
  readonly text: string;
  readonly updatedAt: string;
}

/** What the person has written and not sent yet. It survives a restart, up to its 4,000th character. */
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
  userId: string,
  storage: Pick<PageStorage, 'readJson' | 'writeJson'> = localPageStorage,
): MessageDraftService {
  const isOwn = ({ ownerUserId = userId }: StoredDraft) => ownerUserId === userId;
  /** Whole drafts by place. Storage is read once, and written with each change. */
  const drafts = new Map<string, MessageDraft>(Object.entries(readStored(storage)).filter(([, draft]) => isOwn(draft)));
  const listeners = createListeners<void>();

  const getDraft = (scope: DraftScope) => {
    const draft = drafts.get(placeOf(scope));
    return draft && { text: draft.text, updatedAt: draft.updatedAt };
  };

  function clearDraft(scope: DraftScope): void {
    const place = placeOf(scope);
    const isKnown = drafts.delete(place);
    const { [place]: stored, ...others } = readStored(storage);
    if (stored && isOwn(stored)) storage.writeJson(storageKey, others);
    if (isKnown) listeners.tell();
  }

  function saveDraft(scope: DraftScope, text: string): void {
    if (!text.trim()) {
      clearDraft(scope);
      return;
    }
    const place = placeOf(scope);
    const isNew = !drafts.has(place);
    const draft = { text, updatedAt: new Date().toISOString() };
    drafts.set(place, draft);
    const stored = { ...draft, text: cutText(text, longestStored), ownerUserId: userId };
    // Another window may have stored drafts of its own meanwhile.
    storage.writeJson(storageKey, { ...readStored(storage), [place]: stored });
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

export const messageDraftService = kept('messageDraftService', ({ userId }) => createMessageDraftService(userId));

const placeOf = (scope: DraftScope): string =>
  'channelId' in scope
    ? `community:${scope.communityId}:channel:${scope.channelId}`
    : `dm:${scope.directConversationId}`;

function readStored(storage: Pick<PageStorage, 'readJson'>): Record<string, StoredDraft> {
  const stored = storage.readJson(storageKey);
  const drafts = Object.entries(isRecord(stored) ? stored : {}).filter(
    (entry): entry is [string, StoredDraft] => isRecord(entry[1]) && typeof entry[1].text === 'string',
  );
  return Object.fromEntries(drafts);
}

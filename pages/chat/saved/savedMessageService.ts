/*
 * Saves and removes messages for one person and holds the loaded list in a store that views can
 * read. A load fills that store and a successful removal shortens it, while saving leaves it as it
 * is: the new item arrives with the next load. Subscribers are told of changed rows and have to
 * load again themselves. The user id is fixed when the service is created, so another person needs
 * another service.
 */
import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { followRows } from '#core/realtime/followRows.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';

export interface SavedMessageItem {
  readonly id: string;
  readonly messageId: string;
  readonly communityId: string;
  readonly channelId: string;
  readonly authorId: string;
  readonly preview: string;
  readonly messageCreatedAt: string;
  /** When it was saved. */
  readonly createdAt: string;
}

export interface SavedMessageService {
  /** The last saved first. Undefined until a list could be loaded: after a load, that means that it failed. */
  readonly cache: ReadableStore<readonly SavedMessageItem[] | undefined>;
  saveMessage(messageId: string): Promise<ServiceResult>;
  unsaveMessage(messageId: string): Promise<ServiceResult>;
  /** Loads into the cache. */
  getSavedMessages(): Promise<ServiceResult<readonly SavedMessageItem[]>>;
  /** Tells of every change by any of the person's windows. */
  subscribe(listener: () => void): () => void;
}

interface SavedMessageRow {
  id: string;
  message_id: string;
  community_id: string;
  channel_id: string;
  author_id: string;
  preview: string;
  message_created_at: string;
  created_at: string;
}

/**
 * Sent along with the list call as the largest number of items wanted.
 */
const mostItems = 200;
const refusals = {
  invalid: failure('VALIDATION_ERROR'),
  change: failure('SAVED_MESSAGE_FAILED'),
  list: failure('SAVED_MESSAGES_UNAVAILABLE'),
};

/**
 * The id is needed up front because rows are written and matched by it, without asking the client
 * who is signed in.
 */
interface SavedMessageNeeds extends Pick<ServiceBackend, 'getClient'> {
  readonly userId: string;
}

export function createSavedMessageService({ getClient, userId }: SavedMessageNeeds): SavedMessageService {
  const cache = createStore<readonly SavedMessageItem[] | undefined>(undefined);

  return {
    cache,

    // An upsert, so saving a message twice leaves one row. Only the two ids are sent; the preview,
    // the channel and the author come with the list.
    async saveMessage(message_id) {
      if (!message_id.trim()) return refusals.invalid;
      return ask(
        getClient,
        client =>
          client.from('saved_messages').upsert({ user_id: userId, message_id }, { onConflict: 'user_id,message_id' }),
        refusals.change,
      );
    },

    async unsaveMessage(messageId) {
      const saved = { user_id: userId, message_id: messageId };
      const answer = await ask(
        getClient,
        client => client.from('saved_messages').delete().match(saved),
        refusals.change,
      );
      // Only after the backend agreed, so a refused removal keeps its item on view. A cache that
      // was never loaded stays undefined and doesn't turn into an empty list.
      if (answer.ok) cache.update(items => items?.filter(item => item.messageId !== messageId));
      return answer;
    },

    // An answer of null counts as an empty list. The rows are sorted here, so the order doesn't
    // rest on the backend.
    async getSavedMessages() {
      const answer = await ask(
        getClient,
        client => client.rpc('list_accessible_saved_messages', { result_limit: mostItems }),
        refusals.list,
        (rows: SavedMessageRow[] | null) => (rows ?? []).map(mapSavedMessageRow).sort(lastSavedFirst),
      );
      // After a failed load the cache keeps what it had: the earlier list, or undefined if there
      // was none.
      if (answer.ok) cache.set(answer.data);
      return answer;
    },

    subscribe: listener =>
      followRows(getClient(), { table: 'saved_messages', id: 'current-user', topic: 'saved-messages' }, () =>
        listener(),
      ),
  };
}

export const savedMessageService = kept('savedMessageService', ({ userId }) =>
  createSavedMessageService({ ...serviceBackend, userId }),
);

const mapSavedMessageRow = (row: SavedMessageRow): SavedMessageItem => ({
  id: row.id,
  messageId: row.message_id,
  communityId: row.community_id,
  channelId: row.channel_id,
  authorId: row.author_id,
  preview: row.preview,
  messageCreatedAt: row.message_created_at,
  createdAt: row.created_at,
});

/**
 * Compares the times as text, which works while they share one format. If a ends in 10:05 and b in
 * 10:07, a is the smaller, the result is 1, and b comes first.
 */
const lastSavedFirst = (a: SavedMessageItem, b: SavedMessageItem) => (a.createdAt < b.createdAt ? 1 : -1);

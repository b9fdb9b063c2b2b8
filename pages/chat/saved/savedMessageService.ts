import { ask } from '#core/backend/ask.ts';
import { readOwnId, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { demoSavedMessages } from './demo/demoSavedMessages.ts';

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

/** What the demo data keeps of a message. */
export type SavedMessageDetails = Omit<SavedMessageItem, 'id' | 'messageId' | 'createdAt'>;

interface SavedMessages {
  /** Whose they are. */
  readonly subject: string;
  /** The last saved first. */
  readonly items: readonly SavedMessageItem[];
}

export interface SavedMessageService {
  /** Undefined until a list could be loaded: after a load, that means that it failed. */
  readonly cache: ReadableStore<SavedMessages | undefined>;
  saveMessage(messageId: string, details?: SavedMessageDetails): Promise<ServiceResult>;
  unsaveMessage(messageId: string): Promise<ServiceResult>;
  /** Loads into the cache. Empty for anybody but the signed-in person. */
  getSavedMessages(expectedUserId?: string | null): Promise<ServiceResult<readonly SavedMessageItem[]>>;
  listSavedMessages(userId?: string): readonly SavedMessageItem[];
  subscribeCache(listener: () => void): () => void;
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

const mostItems = 200;
const nothing = { ok: true, data: [] } as const;
const refusals = {
  invalid: failure('VALIDATION_ERROR'),
  change: failure('SAVED_MESSAGE_FAILED'),
  list: failure('SAVED_MESSAGES_UNAVAILABLE'),
};

export function createSavedMessageService({
  getClient,
  isDemo,
}: Pick<ServiceBackend, 'getClient' | 'isDemo'>): SavedMessageService {
  const cache = createStore<SavedMessages | undefined>(undefined);
  const showDemo = () => cache.set({ subject: '', items: demoSavedMessages.list() });

  /** A list is for whoever this page belongs to right now. */
  const readSubject = async () => {
    const client = getClient();
    return client ? readOwnId(client) : undefined;
  };

  return {
    cache,

    async saveMessage(message_id, details) {
      if (!message_id.trim() || (isDemo && !details)) return refusals.invalid;
      if (isDemo && details) {
        demoSavedMessages.add(message_id, details);
        showDemo();
        return { ok: true, data: undefined };
      }
      return ask(
        getClient,
        async client =>
          client
            .from('saved_messages')
            .upsert({ user_id: await readOwnId(client), message_id }, { onConflict: 'user_id,message_id' }),
        refusals.change,
      );
    },

    async unsaveMessage(messageId) {
      if (isDemo) {
        demoSavedMessages.remove(messageId);
        showDemo();
        return { ok: true, data: undefined };
      }
      const user_id = await readSubject();
      const saved = { user_id, message_id: messageId };
      const answer = await ask(
        getClient,
        client => client.from('saved_messages').delete().match(saved),
        refusals.change,
      );
      if (answer.ok) {
        cache.update(shown =>
          shown && shown.subject === user_id
            ? { ...shown, items: shown.items.filter(item => item.messageId !== messageId) }
            : shown,
        );
      }
      return answer;
    },

    async getSavedMessages(expectedUserId) {
      if (isDemo) {
        showDemo();
        return { ok: true, data: demoSavedMessages.list() };
      }
      const subject = await readSubject();
      if (subject && expectedUserId !== undefined && expectedUserId !== subject) return nothing;
      if (cache.getSnapshot()?.subject !== subject) cache.set(undefined);
      if (!subject) return nothing;
      const answer = await ask(
        getClient,
        client => client.rpc('list_accessible_saved_messages', { result_limit: mostItems }),
        refusals.list,
        (rows: SavedMessageRow[] | null) => (rows ?? []).map(mapSavedMessageRow).sort(lastSavedFirst),
      );
      if ((await readSubject()) !== subject) return nothing;
      if (answer.ok) cache.set({ subject, items: answer.data });
      return answer;
    },

    listSavedMessages(userId) {
      if (isDemo) return demoSavedMessages.list();
      const shown = cache.getSnapshot();
      return shown && shown.subject === userId ? shown.items : [];
    },

    subscribeCache: listener => cache.subscribe(() => listener()),

    subscribe(listener) {
      if (isDemo) return cache.subscribe(() => listener());
      const client = getClient();
      if (!client) return () => {};
      const changes = { event: '*', schema: 'public', table: 'saved_messages' } as const;
      return uniqueRealtimeSubscription(
        client,
        'saved-messages',
        'current-user',
        channel => channel.on('postgres_changes', changes, () => listener()),
        { onJoined: (_, isReturn) => isReturn && listener() },
      );
    },
  };
}

export const savedMessageService = createSavedMessageService(serviceBackend);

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

const lastSavedFirst = (a: SavedMessageItem, b: SavedMessageItem) => (a.createdAt < b.createdAt ? 1 : -1);

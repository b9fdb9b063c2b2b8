import { readUserId, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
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
  saveMessage(messageId: string, details?: SavedMessageDetails): Promise<boolean>;
  unsaveMessage(messageId: string): Promise<boolean>;
  /** Loads into the cache. Empty for anybody but the signed-in person, and when it fails. */
  getSavedMessages(expectedUserId?: string | null): Promise<readonly SavedMessageItem[]>;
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

export function createSavedMessageService({
  getClient,
  isDemo,
}: Pick<ServiceBackend, 'getClient' | 'isDemo'>): SavedMessageService {
  const cache = createStore<SavedMessages | undefined>(undefined);
  const showDemo = () => cache.set({ subject: '', items: demoSavedMessages.list() });

  async function readOwner() {
    const client = getClient();
    const userId = client && (await readUserId(client));
    return userId ? { client, userId } : undefined;
  }
  /** Without asking the backend: a list is for whoever this page belongs to right now. */
  const readSubject = async () => (await getClient()?.auth.getSession())?.data.session?.user.id;

  return {
    cache,

    async saveMessage(messageId, details) {
      if (!messageId.trim()) return false;
      if (isDemo) {
        if (details) demoSavedMessages.add(messageId, details);
        showDemo();
        return details !== undefined;
      }
      const owner = await readOwner();
      if (!owner) return false;
      const { error } = await owner.client
        .from('saved_messages')
        .upsert({ user_id: owner.userId, message_id: messageId }, { onConflict: 'user_id,message_id' });
      return !error;
    },

    async unsaveMessage(messageId) {
      if (isDemo) {
        demoSavedMessages.remove(messageId);
        showDemo();
        return true;
      }
      const owner = await readOwner();
      if (!owner) return false;
      const saved = { user_id: owner.userId, message_id: messageId };
      const { error } = await owner.client.from('saved_messages').delete().match(saved);
      if (error) return false;
      cache.update(shown =>
        shown?.subject === owner.userId
          ? { ...shown, items: shown.items.filter(item => item.messageId !== messageId) }
          : shown,
      );
      return true;
    },

    async getSavedMessages(expectedUserId) {
      if (isDemo) {
        showDemo();
        return demoSavedMessages.list();
      }
      const client = getClient();
      if (!client || expectedUserId === null) return [];
      const subject = await readSubject();
      if (subject && expectedUserId !== undefined && expectedUserId !== subject) return [];
      if (cache.getSnapshot()?.subject !== subject) cache.set(undefined);
      if (!subject) return [];
      const { data, error } = await client.rpc('list_accessible_saved_messages', { result_limit: mostItems });
      if (error || (await readSubject()) !== subject) return [];
      const items = ((data ?? []) as SavedMessageRow[]).map(mapSavedMessageRow).sort(lastSavedFirst);
      cache.set({ subject, items });
      return items;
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

import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { followProfiles } from '#core/realtime/followProfiles.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { Person } from '#shell/frame/person.ts';

type Profile = Omit<Person, 'userId'>;

export interface OwnProfileStore extends ReadableStore<Profile | null> {
  /** Keeps the signed-in person's name and picture; the answer ends it and forgets both. */
  follow(userId: string): () => void;
}

export function createOwnProfileStore({ getClient }: Pick<ServiceBackend, 'getClient'>): OwnProfileStore {
  const profile = createStore<Profile | null>(null);
  return {
    getSnapshot: profile.getSnapshot,
    subscribe: profile.subscribe,
    follow(userId) {
      const client = getClient();
      if (!client) return () => {};
      let isCurrent = true;

      const show = (row: Readonly<Record<string, unknown>>) => {
        const { display_name: displayName, avatar_url: avatarUrl } = row;
        if (!isCurrent || typeof displayName !== 'string') return;
        profile.set({ displayName, avatarUrl: typeof avatarUrl === 'string' ? avatarUrl : null });
      };
      const read = async () => {
        const { data, error } = await client.from('profiles').select('display_name, avatar_url').eq('id', userId);
        if (error) loggingService.logWarn('The own profile could not be read', { code: error.code });
        else if (data[0]) show(data[0]);
      };

      void read();
      const leave = followProfiles(client, {
        onChange: row => row.id === userId && show(row),
        onJoined: isReturn => isReturn && void read(),
      });
      return () => {
        isCurrent = false;
        leave();
        profile.set(null);
      };
    },
  };
}

export const ownProfileStore = createOwnProfileStore(serviceBackend);

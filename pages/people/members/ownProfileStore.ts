import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { followProfiles } from '#core/realtime/followProfiles.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { Person } from '#shell/frame/person.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { Shell } from '#shell/kernel/shell.ts';

type Profile = Omit<Person, 'userId'>;

/** The signed-in person's name and picture; null until they are known. */
export interface OwnProfileStore extends ReadableStore<Profile | null> {
  /** Keeps them up to date until the answer is called. */
  start(): () => void;
}

function createOwnProfileStore(
  { userId }: Pick<Shell, 'userId'>,
  { getClient }: Pick<ServiceBackend, 'getClient'>,
): OwnProfileStore {
  const profile = createStore<Profile | null>(null);
  return {
    getSnapshot: profile.getSnapshot,
    subscribe: profile.subscribe,
    start() {
      const client = getClient();
      if (!client) return () => {};

      const show = (row: Readonly<Record<string, unknown>>) => {
        const { display_name: displayName, avatar_url: avatarUrl } = row;
        if (typeof displayName !== 'string') return;
        profile.set({ displayName, avatarUrl: typeof avatarUrl === 'string' ? avatarUrl : null });
      };
      const read = async () => {
        const { data, error } = await client.from('profiles').select('display_name, avatar_url').eq('id', userId);
        if (error) loggingService.logWarn('The own profile could not be read', { code: error.code });
        else if (data[0]) show(data[0]);
      };

      void read();
      return followProfiles(client, {
        onChange: row => row.id === userId && show(row),
        onJoined: isReturn => isReturn && void read(),
      });
    },
  };
}

export const ownProfileStore = kept('ownProfileStore', shell => createOwnProfileStore(shell, serviceBackend));

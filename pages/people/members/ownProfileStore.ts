import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { untilHeard } from '#core/network/untilHeard.ts';
import { followProfiles } from '#core/realtime/followProfiles.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { failure } from '#core/values/serviceResult.ts';
import type { Person } from '#shell/frame/person.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { writtenStatus } from '../records/memberStatus.ts';

interface Profile extends Omit<Person, 'userId'> {
  readonly username?: string;
  /** What the person has written about what they are up to. */
  readonly statusText: string;
}

/** The signed-in person's names and picture; null until they are known. */
export interface OwnProfileStore extends ReadableStore<Profile | null> {
  /** Keeps them up to date until the answer is called. */
  start(): () => void;
}

/** Is asked again like a lost connection, or the window would lack the person's names for as long as it is open. */
const readFailed = failure('NETWORK', 'The own profile could not be read.');

function createOwnProfileStore(
  signIn: Pick<Shell, 'userId' | 'hasEnded'>,
  { getClient }: Pick<ServiceBackend, 'getClient'>,
): OwnProfileStore {
  const { userId } = signIn;
  const profile = createStore<Profile | null>(null);
  return {
    getSnapshot: profile.getSnapshot,
    subscribe: profile.subscribe,
    start() {
      const client = getClient();
      if (!client) return () => {};

      const show = (row: Readonly<Record<string, unknown>>) => {
        const { display_name: displayName, avatar_url: avatarUrl, username, status_text: statusText } = row;
        if (typeof displayName !== 'string') return;
        profile.set({
          displayName,
          avatarUrl: typeof avatarUrl === 'string' ? avatarUrl : null,
          statusText: typeof statusText === 'string' ? writtenStatus(statusText) : '',
          ...(typeof username === 'string' && { username }),
        });
      };
      const read = async () => {
        const own = () =>
          client.from('profiles').select('display_name, avatar_url, username, status_text').eq('id', userId);
        const answer = await untilHeard(signIn, () => ask(getClient, own, readFailed));
        if (answer.ok && answer.data[0]) show(answer.data[0]);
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

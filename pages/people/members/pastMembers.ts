import { readByIds } from '#core/backend/bulkReads.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';
import { toStranger } from '../records/toStranger.ts';

interface ProfileRow {
  id: string;
  username: string | null;
  display_name: string | null;
  avatar_url: string | null;
}

/** Who has left a place where their words still stand. Null are those whose account is gone too. */
export interface PastMembers extends ReadableStore<ReadonlyMap<string, WorkspaceMember | null>> {
  /** Finds out about people, each once. */
  look(userIds: readonly string[]): Promise<void>;
}

export function createPastMembers({ getClient }: Pick<ServiceBackend, 'getClient'>): PastMembers {
  const { getSnapshot, subscribe, update } = createStore<ReadonlyMap<string, WorkspaceMember | null>>(new Map());
  const asked = new Set<string>();
  let waiting: string[] = [];
  let round: Promise<void> | undefined;

  async function readWaiting(): Promise<void> {
    // The rows of a list ask one by one, in the same moment.
    await null;
    const wanted = waiting;
    waiting = [];
    round = undefined;
    const client = getClient();
    const { data, error } = client
      ? await readByIds<ProfileRow>(wanted, ids =>
          client.from('profiles').select('id, username, display_name, avatar_url').in('id', ids),
        )
      : { data: [], error: null };
    const found = new Map<string, WorkspaceMember | null>(data.map(row => [row.id, toMember(row)]));
    for (const id of wanted) {
      if (found.has(id)) continue;
      // Nobody is called deleted because a network was down: the next look asks again.
      if (error) asked.delete(id);
      else found.set(id, null);
    }
    update(known => new Map([...known, ...found]));
  }

  return {
    getSnapshot,
    subscribe,
    async look(userIds) {
      const wanted = userIds.filter(id => !asked.has(id));
      if (!wanted.length) return;
      for (const id of wanted) asked.add(id);
      waiting.push(...wanted);
      round ??= readWaiting();
      await round;
    },
  };
}

export const pastMembers = kept('pastMembers', () => createPastMembers(serviceBackend));

const toMember = ({ id, username, display_name, avatar_url }: ProfileRow) =>
  toStranger(id, { username: username ?? '', displayName: display_name || username || '', avatarUrl: avatar_url });

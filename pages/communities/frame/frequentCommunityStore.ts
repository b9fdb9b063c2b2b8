import { createStore } from '#core/state/store.ts';
import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { kept } from '#shell/kernel/kept.ts';

type Visits = Readonly<Record<string, number>>;

/** So much of a visit is left after the next one: what somebody liked last year makes room. */
const memory = 0.97;
const shown = 5;
const storageKey = 'zuvan:frequent-communities:v1';

/** How often the person has opened each community of late on this device. */
export const frequentCommunityStore = kept('frequentCommunityStore', ({ userId }) =>
  createFrequentCommunities(userId, localPageStorage),
);

function createFrequentCommunities(userId: string, storage: PageStorage) {
  const readAll = () => {
    const stored = storage.readJson(storageKey);
    return isRecord(stored) ? (stored as Readonly<Record<string, Visits>>) : {};
  };
  const store = createStore(readAll()[userId] ?? {});

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,

    record(communityId: string): void {
      const faded = Object.entries(store.getSnapshot()).map(([id, visits]) => [id, visits * memory]);
      const visits = Object.fromEntries(faded.filter(([, left]) => Number(left) > 0.05));
      visits[communityId] = (visits[communityId] ?? 0) + 1;
      store.set(visits);
      storage.writeJson(storageKey, { ...readAll(), [userId]: visits });
    },
  };
}

/** The few that are opened most; those that are equal stay in the given order. */
export function rankCommunities<Community extends { id: string }>(
  communities: readonly Community[],
  visits: Visits,
  most = shown,
): Community[] {
  const visitsOf = ({ id }: Community) => visits[id] ?? 0;
  return communities.toSorted((a, b) => visitsOf(b) - visitsOf(a)).slice(0, most);
}

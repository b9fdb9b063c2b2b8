import { deriveStore } from '#core/state/deriveStore.ts';
import { followEach } from '#core/state/followEach.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';
import { communityStore } from '../joined/communityStore.ts';
import type { CommunityEvent } from './communityEvent.ts';

/** As many ids as fit into an address. */
const mostCommunities = 150;
/** Until what couldn't be read is asked for again. */
const retryPause = 10_000;

/** What goes on or comes in the person's communities, and wherever else they have said that they come. The next is first. */
export const ownEvents = kept('ownEvents', ({ use }) => {
  const events = createStore<readonly CommunityEvent[]>([]);
  const isKnown = createStore(false);
  const hasFailed = createStore(false);
  const communities = use(communityStore);
  const joined = deriveStore({ communities, status: communities.listStatus }, parts => {
    const ids = parts.communities.flatMap(({ id, currentUserMembershipUserId }) =>
      currentUserMembershipUserId ? id : [],
    );
    // Nobody knows yet whose events to ask for.
    return parts.status === 'ready' ? [ids.toSorted().slice(0, mostCommunities).join()] : [];
  });

  function follow(ids: string): () => void {
    let stop: (() => void) | undefined;
    let retry: ReturnType<typeof setTimeout> | undefined;
    let hasEnded = false;
    void Promise.all([import('./eventService.ts'), import('./followEventNews.ts')]).then(
      ([{ eventService }, { followEventNews }]) => {
        if (hasEnded) return;
        const communityIds = ids ? ids.split(',') : [];
        async function read() {
          const answers = await Promise.all([
            eventService.listEvents({ communityIds, limit: 250 }),
            eventService.listEvents({ filter: 'going' }),
          ]);
          if (hasEnded) return;
          clearTimeout(retry);
          hasFailed.set(!answers.every(({ ok }) => ok));
          if (hasFailed.getSnapshot()) {
            retry = setTimeout(read, retryPause);
            return;
          }
          const found = new Map(
            answers.flatMap(answer => (answer.ok ? answer.data : [])).map(event => [event.id, event]),
          );
          events.set([...found.values()].sort((one, other) => one.startsAt.localeCompare(other.startsAt)));
          isKnown.set(true);
        }
        stop = followEventNews(read);
        void read();
      },
    );
    return () => {
      hasEnded = true;
      clearTimeout(retry);
      stop?.();
    };
  }

  return {
    ...(events satisfies ReadableStore<readonly CommunityEvent[]>),
    /** Whether they have been read: until then an empty list says nothing. */
    isKnown: isKnown as ReadableStore<boolean>,
    /** The last reading came to nothing. It is repeated by itself. */
    hasFailed: hasFailed as ReadableStore<boolean>,
    /** What the person has changed, before the backend tells of it. */
    takeOver(changed: CommunityEvent): void {
      const isOutdated = ({ id, updatedAt }: CommunityEvent) => id === changed.id && updatedAt <= changed.updatedAt;
      events.set(events.getSnapshot().map(event => (isOutdated(event) ? changed : event)));
    },
    /** The backend doesn't tell of it. */
    noteReminder(eventId: string, reminderSet: boolean): void {
      events.set(events.getSnapshot().map(event => (event.id === eventId ? { ...event, reminderSet } : event)));
    },
    start: () => followEach(joined, follow),
  };
});

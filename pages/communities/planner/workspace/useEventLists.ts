import { useFailure } from '#core/loading/useFailure.ts';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { networkStatusService } from '#core/network/networkStatusService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { eventService } from '../../events/eventService.ts';
import { ownEvents } from '../../events/ownEvents.ts';
import { useSavedEvents } from '../detail/useSavedEvents.ts';
import type { ShownFilter } from './EventFilters.tsx';
import { addOwnLater, chooseKnown } from './knownEvents.ts';

const mostEvents = 80;
const searchPause = 250;

interface Wish {
  filter: ShownFilter;
  search: string;
  /** Another whenever something about events has changed. */
  news: number;
}

/** What a filter and a search find, and beside it what somebody is invited to and what is recommended to all. */
export function useEventLists({ filter, search, news }: Wish) {
  const { use, userId } = useShell();
  const savedIds = useSavedEvents().ids.join();
  const answered = useLoaded(
    filter,
    async signal => {
      const answer = await eventService.listEvents({ filter, search, limit: mostEvents, signal });
      return answer.ok ? { ok: true, data: { search: search.trim(), events: answer.data } } : answer;
    },
    search.trim(),
    searchPause,
  );
  const own = useStoreValue(use(ownEvents));
  const addOwn = ({ search, events }: { search: string; events: readonly CommunityEvent[] }) =>
    filter === 'upcoming' && events.length >= mostEvents
      ? addOwnLater(events, chooseKnown(own, { filter, search, userId }))
      : events;
  const list: Loaded<readonly CommunityEvent[]> = {
    ...(answered.state === 'there' ? { ...answered, data: addOwn(answered.data) } : answered),
    update: change => answered.update(({ events, ...rest }) => ({ ...rest, events: change(events) })),
  };
  const isAway = useStoreValue(networkStatusService, ({ product }) => product === 'OFFLINE');
  const failure = useFailure(answered);
  const isUnreadable = failure !== undefined || (list.state === 'waiting' && isAway);
  const known = isUnreadable ? chooseKnown(own, { filter, search, userId }) : [];
  // Without a connection people still see when and where their next event is.
  const events: Loaded<readonly CommunityEvent[]> = known.length ? { ...list, state: 'there', data: known } : list;
  const invitations = useLoaded('invites', () => eventService.listEvents({ filter: 'invites' }));
  const featured = useLoaded('featured', () => eventService.listFeatured());
  useReloadAfter(news, events.reload);
  useReloadAfter(filter === 'saved' && savedIds, events.reload);
  useReloadAfter(news, invitations.reload);
  useReloadAfter(news, featured.reload);
  const foundSearch = known.length ? search.trim() : answered.state === 'there' && answered.data.search;
  return {
    events,
    /** The filter and the search that brought them: the last ones stay until others have been found. */
    foundBy: foundSearch === false ? undefined : `${filter} ${foundSearch}`,
    /** The list couldn't be read: these are those that the page knew before. */
    areOnlyKnown: known.length > 0,
    invitations,
    featured,
    hasSaved: savedIds !== '',
    takeOver(changed: CommunityEvent): void {
      use(ownEvents).takeOver(changed);
      for (const list of [events, invitations, featured]) {
        list.update(all => all.map(event => (event.id === changed.id ? changed : event)));
      }
    },
  };
}

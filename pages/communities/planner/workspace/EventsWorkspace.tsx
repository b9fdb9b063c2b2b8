import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { networkStatusService } from '#core/network/networkStatusService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Chip } from '#ui/choices/Chip.tsx';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Count } from '#ui/controls/Count.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { PageHeader } from '#ui/layout/PageHeader.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { isAsideOverPage } from '#ui/layout/useAsideLayer.ts';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { eventService } from '../../events/eventService.ts';
import { isAwaitingAnswer } from '../../events/eventUpcoming.ts';
import { ownEvents } from '../../events/ownEvents.ts';
import { EventAside } from '../detail/EventAside.tsx';
import { useOrganising } from '../detail/useOrganising.ts';
import { useSavedEvents } from '../detail/useSavedEvents.ts';
import { useJoined } from '../wizard/useJoined.ts';
import type { CalendarPage } from './calendarDays.ts';
import { EventCalendar } from './EventCalendar.tsx';
import { EventCards } from './EventCards.tsx';
import { chooseKnown } from './knownEvents.ts';
import { LeadingEvent } from './LeadingEvent.tsx';
import { NoEvents } from './NoEvents.tsx';
import { NothingChosen } from './NothingChosen.tsx';
import './EventsWorkspace.css';

const filters = ['discover', 'upcoming', 'going', 'invites', 'created', 'past', 'saved'] as const;
export type ShownFilter = (typeof filters)[number];

const mostEvents = 80;
const loadWizard = async () => (await import('../wizard/CreateEventWizard.tsx')).CreateEventWizard;

interface EventsWorkspaceProps {
  /** Another whenever something about events has changed. */
  news: number;
  /** Somebody came to plan one. */
  isCreating: boolean;
  /** Where they came from to do so. */
  communityId: string | undefined;
}

/** What happens in all communities, as a list or a calendar, with one event beside it. */
export function EventsWorkspace({ news, isCreating, communityId }: EventsWorkspaceProps) {
  const { t } = useTranslation('events');
  const { dialogs, navigation, use, userId } = useShell();
  const joined = useJoined().map(({ id }) => id);
  const [filter, setFilter] = useState<ShownFilter>('upcoming');
  const [mode, setMode] = useState<'list' | 'calendar'>('list');
  const [page, setPage] = useState<CalendarPage>(() => ({ density: 'month', anchor: new Date() }));
  const [search, setSearch] = useState('');
  const [{ chosenId, laterDate }, setChosen] = useState<{ chosenId?: string; laterDate?: string | undefined }>({});
  const choose = (chosenId: string, laterDate?: string) => setChosen({ chosenId, laterDate });
  const isNarrow = useStoreValue(isAsideOverPage);
  const isOrganiser = useOrganising();
  const savedIds = useSavedEvents().ids.join();

  const list = useLoaded(
    filter,
    signal => eventService.listEvents({ filter, search, limit: mostEvents, signal }),
    search.trim(),
  );
  const own = useStoreValue(use(ownEvents));
  const isAway = useStoreValue(networkStatusService, ({ product }) => product === 'OFFLINE');
  const isUnreadable = list.state === 'failed' || (list.state === 'waiting' && isAway);
  const known = isUnreadable ? chooseKnown(own, { filter, search, userId }) : [];
  // Without a connection people still see when and where their next event is.
  const events: Loaded<readonly CommunityEvent[]> = known.length ? { ...list, state: 'there', data: known } : list;
  const invitations = useLoaded('invites', () => eventService.listEvents({ filter: 'invites' }));
  const featured = useLoaded('featured', () => eventService.listFeatured());
  useReloadAfter(news, events.reload);
  useReloadAfter(filter === 'saved' && savedIds, events.reload);
  useReloadAfter(news, invitations.reload);
  useReloadAfter(news, featured.reload);

  const isOwn = ({ communityId, createdBy, currentUserRsvp }: CommunityEvent) =>
    (communityId && joined.includes(communityId)) || createdBy === userId || currentUserRsvp === 'going';
  const inTime = events.state === 'there' ? arrange(events.data, filter) : [];
  // Most people look for what their own people plan, and find the rest below and under "Discover".
  const shown = filter === 'upcoming' ? [...inTime.filter(isOwn), ...inTime.filter(event => !isOwn(event))] : inTime;
  const mayLead =
    !known.length && mode === 'list' && !search.trim() && (filter === 'discover' || filter === 'upcoming');
  // A single event needs nobody to point at it.
  const hasLead = mayLead && (events.state !== 'there' || shown.length > 1);
  const lead =
    featured.state === 'there' && hasLead
      ? featured.data.find(
          event =>
            !event.cancelledAt && Date.parse(event.startsAt) > Date.now() && (filter === 'discover' || isOwn(event)),
        )
      : undefined;
  // What came up by itself stays, also when an earlier one is planned: somebody may be answering it.
  // After a start the communities may come later than the events, and then others are first.
  const among = joined.join();
  const [kept, setKept] = useState({ id: '', among });
  const first =
    shown.find(({ id }) => id === kept.id && among === kept.among) ??
    shown.find(event => filter === 'upcoming' && isOwn(event) && isAwaitingAnswer(event, userId)) ??
    shown[0];
  if (first && (first.id !== kept.id || among !== kept.among)) setKept({ id: first.id, among });
  const chosen =
    [...shown, ...(lead ? [lead] : [])].find(({ id }) => id === chosenId) ?? (isNarrow ? undefined : first);

  function takeOver(changed: CommunityEvent): void {
    for (const list of [events, invitations, featured]) {
      list.update(all => all.map(event => (event.id === changed.id ? changed : event)));
    }
  }
  const create = () =>
    dialogs.open(loadWizard, {
      communityId,
      onCreated: ({ id }: CommunityEvent) => {
        setFilter('created');
        setSearch('');
        choose(id);
        events.reload();
      },
    });
  const isAsked = useRef(false);
  const createAtOnce = useEffectEvent(() => {
    if (isAsked.current) return;
    isAsked.current = true;
    create();
    // Whoever comes back to this place later doesn't plan another.
    void navigation.open('events');
  });
  useEffect(() => {
    if (isCreating) createAtOnce();
    else isAsked.current = false;
  }, [isCreating]);

  /** Most people have none. */
  const offered = filters.filter(value => value !== 'saved' || savedIds || filter === 'saved');
  const waiting = (
    <div className="communities-events-list">
      <Skeleton shape="cards" rows={6} />
    </div>
  );
  /** Whoever has called off all that they planned has planned before. */
  const emptyFilter = events.state === 'there' && events.data.length ? 'upcoming' : filter;
  const nothing = <NoEvents filter={emptyFilter} isSearch={search.trim() !== ''} onCreate={create} />;
  return (
    <>
      <Page label={t('header.title')} className="communities-events events-workspace">
        <PageHeader
          className="events-workspace__header"
          title={t('header.title')}
          actions={
            <>
              <Segmented
                label={t('mode.aria')}
                value={mode}
                onChange={setMode}
                options={[
                  { value: 'list', label: t('mode.list'), icon: 'list' },
                  { value: 'calendar', label: t('mode.calendar'), icon: 'calendar' },
                ]}
              />
              <Button kind="primary" icon="plus" className="events-workspace__primary" onClick={create}>
                {t('action.createEvent')}
              </Button>
            </>
          }
        />
        <div className="communities-events-bar">
          <fieldset aria-label={t('filter.aria')}>
            {offered.map(value => (
              <Chip key={value} pressed={value === filter} onClick={() => setFilter(value)}>
                {t(`filter.${value}`)}
                {value === 'invites' && invitations.state === 'there' && <Count value={invitations.data.length} />}
              </Chip>
            ))}
          </fieldset>
          <SearchInput
            aria-label={t('search.aria')}
            placeholder={t('search.placeholder')}
            value={search}
            onChange={setSearch}
            maxLength={80}
          />
        </div>
        <ScrollArea key={`${mode} ${filter}`} label={t('results.aria')}>
          <WhenLoaded loaded={events} skeleton={waiting}>
            {() =>
              mode === 'calendar' ? (
                <EventCalendar page={page} events={shown} chosenId={chosen?.id} onTurn={setPage} onChoose={choose} />
              ) : hasLead && featured.state === 'waiting' ? (
                // It stands above the others, and would push them down.
                waiting
              ) : (
                <div className="communities-events-list">
                  {lead && <LeadingEvent event={lead} onChange={takeOver} onOpen={() => choose(lead.id)} />}
                  {shown.length ? <EventCards events={shown} chosenId={chosen?.id} onChoose={choose} /> : nothing}
                </div>
              )
            }
          </WhenLoaded>
        </ScrollArea>
      </Page>
      {chosen ? (
        <EventAside
          event={chosen}
          laterDate={chosen.id === chosenId ? laterDate : undefined}
          isOrganiser={isOrganiser(chosen)}
          news={news}
          onChange={takeOver}
          onClose={isNarrow ? () => setChosen({}) : undefined}
        />
      ) : (
        !isNarrow && <NothingChosen isWaiting={events.state === 'waiting'} />
      )}
    </>
  );
}

/** The next first. What is off is only told among the past. */
const arrange = (events: readonly CommunityEvent[], filter: ShownFilter): readonly CommunityEvent[] =>
  events
    .filter(({ cancelledAt }) => filter === 'past' || !cancelledAt)
    .toSorted((one, other) => one.startsAt.localeCompare(other.startsAt));

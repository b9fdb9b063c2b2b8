import { useEffect } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { eventService } from '../events/eventService.ts';
import { followEventNews } from '../events/followEventNews.ts';
import type { ManagementSectionProps } from '../management/managementSection.ts';
import { eventParts } from './eventParts.ts';
import { ManagedEvent } from './management/ManagedEvent.tsx';
import './CommunityEventsAdminPanel.css';

const loadEditor = async () => (await import('./editor/CommunityEventEditorDialog.tsx')).CommunityEventEditorDialog;

/** What a community plans, for those who look after it. */
export const CommunityEventsAdminPanel = (props: ManagementSectionProps) => (
  <>
    <PlannedEvents {...props} />
    <SlotPlace slot={eventParts} props={props} />
  </>
);

function PlannedEvents({ community: { id }, closePanel }: ManagementSectionProps) {
  const { t } = useTranslation('community');
  const { t: tEvents } = useTranslation('events');
  const { dialogs, navigation } = useShell();
  const events = useLoaded(id, () => eventService.listEvents({ communityIds: [id], filter: 'planned' }));
  const { reload, update } = events;
  useEffect(() => followEventNews(async () => reload()), [reload]);
  const create = () => void dialogs.open(loadEditor, { communityId: id, onSaved: reload });

  function open(eventId: string) {
    closePanel();
    void navigation.open({ view: 'events', eventId });
  }
  const nothing = (
    <EmptyRoom
      scene="calendar"
      title={tEvents('empty.upcoming.title')}
      text={t('eventAdmin.empty')}
      verb={tEvents('action.createEvent')}
      onAct={create}
    />
  );
  return (
    <WhenLoaded loaded={events} empty={nothing}>
      {all => (
        <div className="communities-managed-events">
          <header>
            <p>
              <b>{t('eventAdmin.upcomingCount', { count: all.length })}</b> {t('eventAdmin.preferences')}
            </p>
            <Button kind="primary" icon="plus" onClick={create}>
              {tEvents('action.createEvent')}
            </Button>
          </header>
          <section aria-label={t('eventAdmin.participation')}>
            <Stats
              rows={[
                { label: tEvents('filter.upcoming'), value: all.length },
                {
                  label: tEvents('filter.going'),
                  value: all.filter(({ currentUserRsvp }) => currentUserRsvp === 'going').length,
                },
                { label: t('eventAdmin.remindersOn'), value: all.filter(({ reminderSet }) => reminderSet).length },
              ]}
            />
          </section>
          <ul>
            {all.map(event => (
              <ManagedEvent
                key={event.id}
                event={event}
                onOpen={() => open(event.id)}
                onChange={changed =>
                  update(known =>
                    known.flatMap(other =>
                      other.id === changed.id ? (changed.cancelledAt ? [] : [changed]) : [other],
                    ),
                  )
                }
              />
            ))}
          </ul>
        </div>
      )}
    </WhenLoaded>
  );
}

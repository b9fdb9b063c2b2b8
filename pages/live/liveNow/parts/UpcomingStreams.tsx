import { EventLeaf } from '#communities/events/EventLeaf.tsx';
import { useLoaded } from '#core/loading/useLoaded.ts';
import type { UpcomingSchedule } from '#creator/directory/liveNowRecords.ts';
import { publisherLiveNowService } from '#creator/directory/publisherLiveNowService.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Quiet } from '#ui/lists/Quiet.tsx';
import { useUiSurroundings } from '#ui/surroundings/uiSurroundings.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import { useReminders } from './useReminders.ts';

/** What publishers have planned, each with a reminder. Nothing where nobody plans anything. */
export function UpcomingStreams() {
  const { t } = liveNowText.useTexts();
  const schedules = useLoaded('upcoming', () => publisherLiveNowService.listUpcomingSchedules());
  const reminders = useReminders();
  if (schedules.state !== 'there' || !schedules.data.length) return null;
  return (
    <section className="live-now-upcoming">
      <h2>{t('schedule.title')}</h2>
      <ul>
        {schedules.data.map(schedule => (
          <UpcomingStream key={schedule.id} schedule={schedule} reminders={reminders} />
        ))}
      </ul>
    </section>
  );
}

interface UpcomingStreamProps {
  schedule: UpcomingSchedule;
  reminders: ReturnType<typeof useReminders>;
}

function UpcomingStream({ schedule, reminders }: UpcomingStreamProps) {
  const { t } = liveNowText.useTexts();
  const { locale } = useUiSurroundings();
  const { id, title, publisherName, scheduledStartAt } = schedule;
  const state = reminders.stateOf(id);
  const isOn = reminders.isWanted(id);
  const time = new Date(scheduledStartAt).toLocaleTimeString(locale, { timeStyle: 'short' });
  return (
    <li className="ui-voiced">
      <EventLeaf startsAt={scheduledStartAt} />
      <span>
        <strong>{title}</strong>
        <small>
          {publisherName} · {time}
        </small>
        {state === 'failed' && <small role="alert">{t('schedule.remindFailed')}</small>}
      </span>
      <Quiet shown={state !== 'off'}>
        <IconButton
          icon="bell"
          size="s"
          pressed={isOn}
          aria-busy={state === 'pending'}
          label={t(isOn ? 'schedule.remindOffAria' : 'schedule.remindAria', { title })}
          onClick={() => state !== 'pending' && void reminders.toggle(id)}
        />
      </Quiet>
    </li>
  );
}

import { EventLeaf } from '#communities/events/EventLeaf.tsx';
import { useOffered } from '#core/flags/useOffered.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useLookRegularly } from '#core/loading/useLookRegularly.ts';
import type { UpcomingPublisherSchedule } from '#creator/directory/liveNowRecords.ts';
import { publisherLiveNowService } from '#creator/directory/publisherLiveNowService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { profilePlace } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Quiet } from '#ui/lists/Quiet.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { useUiSurroundings } from '#ui/surroundings/uiSurroundings.ts';
import { nameLiveLanguage } from '../../texts/broadcastLabels.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import { useReminders } from './useReminders.ts';

/** Others plan more, and what has begun isn't to come any more. */
const pause = 60_000;

/** What publishers have planned, each with a reminder. Nothing where nobody plans anything. */
export function UpcomingStreams() {
  const { t } = liveNowText.useTexts();
  const schedules = useLoaded('upcoming', () => publisherLiveNowService.listUpcomingSchedules());
  const { reload } = schedules;
  useLookRegularly(reload, pause);
  const reminders = useReminders();
  const hasReminders = useOffered('enablePublisherReminders');
  if (schedules.state === 'waiting') return <Skeleton rows={3} />;
  if (schedules.state !== 'there' || !schedules.data.length) return null;
  return (
    <section className="live-now-upcoming">
      <h2>{t('schedule.title')}</h2>
      <ul>
        {schedules.data.map(schedule => (
          <LiveNowScheduleItem key={schedule.id} schedule={schedule} reminders={hasReminders ? reminders : undefined} />
        ))}
      </ul>
    </section>
  );
}

interface LiveNowScheduleItemProps {
  schedule: UpcomingPublisherSchedule;
  reminders: ReturnType<typeof useReminders> | undefined;
}

function LiveNowScheduleItem({ schedule, reminders }: LiveNowScheduleItemProps) {
  const { locale } = useUiSurroundings();
  const { t, locale: language } = liveNowText.useTexts();
  const shell = useShell();
  const { title, publisherName, publisherKind, publisherUserId: userId, scheduledStartAt } = schedule;
  const time = new Date(scheduledStartAt).toLocaleTimeString(locale, { timeStyle: 'short' });
  return (
    <li className="ui-voiced">
      <button
        type="button"
        onClick={() => void shell.navigation.open(profilePlace(shell, { userId, tab: 'schedule' }))}
      >
        <EventLeaf startsAt={scheduledStartAt} />
        <span>
          <strong title={title}>{title}</strong>
          <small>
            {[
              publisherName,
              publisherKind && t(`badge.${publisherKind}`),
              time,
              nameLiveLanguage(schedule.languageCode, language),
            ]
              .filter(Boolean)
              .join(' · ')}
          </small>
        </span>
      </button>
      {reminders && userId !== shell.userId && <Reminder schedule={schedule} reminders={reminders} />}
    </li>
  );
}

interface ReminderProps {
  schedule: UpcomingPublisherSchedule;
  reminders: ReturnType<typeof useReminders>;
}

function Reminder({ schedule: { id, title }, reminders }: ReminderProps) {
  const { t } = liveNowText.useTexts();
  const { t: tEvents } = useTranslation('events');
  const state = reminders.stateOf(id);
  const isOn = reminders.isWanted(id);
  return (
    <>
      <Quiet shown={state !== 'off'}>
        <IconButton
          icon="bell"
          size="s"
          pressed={isOn}
          busy={state === 'pending'}
          label={tEvents(isOn ? 'detail.remindOffAria' : 'detail.remindAria', { title })}
          onClick={() => void reminders.toggle(id)}
        />
      </Quiet>
      {state === 'failed' && <small role="alert">{t('schedule.remindFailed')}</small>}
    </>
  );
}

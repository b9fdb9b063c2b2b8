import { useEffect } from 'react';
import type { ProfilePieceProps } from '#people/profile/profilePlaces.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenFailed } from '#shell/notices/WhenFailed.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { broadcasterText } from '../channel/broadcasterText.ts';
import { pickNextUpcomingBroadcast } from '../channel/scheduleItem.ts';
import { openScheduleEditor } from './parts/openScheduleEditor.ts';
import { PlannedStream } from './parts/PlannedStream.tsx';
import { useBegin } from './parts/useBegin.ts';
import { useSchedule } from './parts/useSchedule.ts';
import './BroadcasterSchedulePanel.css';

interface NextStreamProps extends Pick<ProfilePieceProps, 'userId' | 'isOwn' | 'onKnown'> {
  /** Whether the person is invited to plan a stream while there is none. */
  invites?: boolean;
}

/** The next stream that somebody plans. */
export function NextStream({ userId, isOwn, onKnown, invites }: NextStreamProps) {
  const { t } = broadcasterText.useTexts();
  const { dialogs } = useShell();
  const schedule = useSchedule(userId);
  const onBegin = useBegin(isOwn);
  const isKnown = schedule.state !== 'waiting';
  useEffect(() => onKnown?.(isKnown), [onKnown, isKnown]);
  if (invites && schedule.state === 'failed') return <WhenFailed loaded={schedule} />;
  const next = schedule.state === 'there' && pickNextUpcomingBroadcast(schedule.data);
  if (!next && !(invites && schedule.state === 'there')) return null;
  return (
    <section className="creator-schedule creator-next">
      <section>
        <header>
          <h2>{t(invites ? 'next.own' : 'next')}</h2>
          {!next && (
            <Button icon="plus" onClick={() => openScheduleEditor(dialogs, schedule.reload)}>
              {t('next.plan')}
            </Button>
          )}
        </header>
        {next ? (
          <ul>
            <PlannedStream item={next} userId={userId} isOwn={isOwn} schedule={schedule} onBegin={onBegin} />
          </ul>
        ) : (
          <p>{t('next.none')}</p>
        )}
      </section>
    </section>
  );
}

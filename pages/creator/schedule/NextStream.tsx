import { useEffect } from 'react';
import type { ProfilePieceProps } from '#people/profile/profilePlaces.ts';
import { broadcasterText } from '../channel/broadcasterText.ts';
import { liveScheduleStatus } from '../channel/scheduleItem.ts';
import { PlannedStream } from './parts/PlannedStream.tsx';
import { useSchedule } from './parts/useSchedule.ts';
import './BroadcasterSchedulePanel.css';

/** The next stream that somebody plans. Nothing while there is none. */
export function NextStream({ userId, isOwn, onKnown }: ProfilePieceProps) {
  const { t } = broadcasterText.useTexts();
  const schedule = useSchedule(userId);
  const isKnown = schedule.state !== 'waiting';
  useEffect(() => onKnown?.(isKnown), [onKnown, isKnown]);
  const next = schedule.state === 'there' && schedule.data.find(item => liveScheduleStatus(item) === 'upcoming');
  if (!next) return null;
  return (
    <section className="creator-schedule creator-next">
      <section>
        <header>
          <h2>{t('next')}</h2>
        </header>
        <ul>
          <PlannedStream item={next} {...{ userId, isOwn, schedule }} />
        </ul>
      </section>
    </section>
  );
}

import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Progress } from '#ui/data/Progress.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { normalizeQueueEstimate } from './normalizeQueueEstimate.ts';
import './LiveQueueCard.css';

/** What the backend says of somebody who waits to watch. */
interface QueuePlace {
  readonly priorityClass: 'FREE' | 'PLUS_PRIORITY' | 'PRO_INSTANT' | 'RODOZOD_RESERVED';
  readonly position: number;
  readonly estimatedWaitSeconds: number | null;
  readonly hasMissedSeat?: boolean;
}

interface LiveQueueCardProps {
  place: QueuePlace;
  onLeave(): Promise<unknown>;
}

const classTexts = {
  PLUS_PRIORITY: ['queue.priority', 'queue.plusNote'],
  PRO_INSTANT: ['queue.proPriority', 'queue.proNote'],
  RODOZOD_RESERVED: ['queue.rodozodPriority', 'queue.rodozodNote'],
} as const;

/** A full stream lets people in one after another. They needn't do anything. */
export function LiveQueueCard({ place, onLeave }: LiveQueueCardProps) {
  const { t } = useTranslation('live');
  const { priorityClass, position, estimatedWaitSeconds: seconds } = place;
  const ahead = position - 1;
  const [chip, note] = priorityClass === 'FREE' ? [undefined, 'queue.holdNote' as const] : classTexts[priorityClass];

  return (
    <EmptyRoom scene="bench" title={t('queue.inQueue')}>
      <div
        className="live-queue"
        data-live-queue={priorityClass}
        data-queue-ahead={ahead}
        data-estimate="true"
        data-guaranteed="false"
      >
        {chip && <Tag tone="accent">{t(chip)}</Tag>}
        <strong>{ahead ? t('queue.ahead', { count: ahead }) : t('queue.next')}</strong>
        {ahead > 0 && <Wait ahead={ahead} seconds={seconds} />}
        <p>{t(place.hasMissedSeat ? 'queue.reservedFull' : note)}</p>
        <Button onClick={onLeave}>{t('queue.leave')}</Button>
      </div>
    </EmptyRoom>
  );
}

function Wait({ ahead, seconds }: { ahead: number; seconds: number | null }) {
  const { t } = useTranslation('live');
  if (seconds === null) return <p>{t('queue.etaPending')}</p>;
  const { percent, duration } = normalizeQueueEstimate({ ahead, seconds });
  const { key, count } = duration;
  return (
    <>
      <Progress value={percent} max={100} label={t('queue.etaLabel')} />
      <p>
        {t('queue.eta', {
          duration: t(key === 'minutes' ? 'queue.durationMinutes' : 'queue.durationSeconds', { count }),
        })}
      </p>
    </>
  );
}

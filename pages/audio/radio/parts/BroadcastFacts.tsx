import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { findPerson } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import type { RadioSession } from '../../catalogue/audioRecords.ts';
import { audioPlayerText } from '../../player/audioPlayerText.ts';
import { radioText } from './radioText.ts';
import { isPlanned } from './station.ts';
import './BroadcastFacts.css';

interface BroadcastFactsProps {
  broadcast: RadioSession;
  /** Where nothing else does. */
  namesHost?: boolean;
  /** What it is a part of, where there is room to say so. */
  show?: string | undefined;
  /** Below the name of its day. */
  isDayKnown?: boolean | undefined;
}

/** How it stands with a broadcast, and what else one line has room for. */
export function BroadcastFacts({ broadcast, namesHost, show, isDayKnown }: BroadcastFactsProps) {
  const { t } = radioText.useTexts();
  const { t: tPlayer } = audioPlayerText.useTexts();
  const { t: tFeed } = useTranslation('feed');
  const shell = useShell();
  const { status, startsAt, scheduledEndAt, actualStartedAt, endedAt, hostUserId, listenerCount } = broadcast;
  const writeStart = isDayKnown ? dateTimeService.formatEventTime : dateTimeService.formatEventStart;
  const time =
    status === 'live'
      ? t('broadcast.since', { time: dateTimeService.formatEventTime(actualStartedAt ?? startsAt) })
      : writeStart(endedAt ? (actualStartedAt ?? startsAt) : startsAt);
  const end = isPlanned(broadcast) && scheduledEndAt && dateTimeService.formatEventTime(scheduledEndAt);
  const facts = [
    end ? `${time} – ${end}` : time,
    show,
    namesHost && (findPerson(shell, hostUserId)?.displayName ?? t('section.hosts')),
    status === 'live' && listenerCount > 0 && tPlayer('listening', { count: listenerCount }),
  ];
  return (
    <small className="audio-broadcast-facts">
      {status === 'live' && <Tag tone="live">{namesHost ? t('broadcast.onAir') : tFeed('home.liveNowTitle')}</Tag>}
      {status === 'draft' && <Tag>{t('broadcast.draft')}</Tag>}
      {status === 'ended' && <Tag>{tFeed('event.card.ended')}</Tag>}
      {status === 'cancelled' && <Tag tone="danger">{tFeed('event.card.cancelled')}</Tag>}
      {facts.filter(Boolean).join(' · ')}
    </small>
  );
}

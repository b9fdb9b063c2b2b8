import { communityMessagingCopy } from '#chat/copy/communityMessagingCopy.ts';
import type { ChannelHistory } from '#chat/history/channelHistory.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { directWriting } from '../../messages/directWriting.ts';
import type { Talk } from './talk.ts';

interface EmptyTimelineProps {
  talk: Talk;
  canWrite: boolean;
  status: ChannelHistory['status'];
  query: string;
  isSearching: boolean;
  /** They stand below it: whoever has called each other has begun. */
  hasCalls: boolean;
  /** Where there are older messages. */
  onSearchOlder: (() => void) | undefined;
}

/** Stands in place of messages: they are awaited, don't fit a search, or nobody has written any. */
export function EmptyTimeline({
  talk,
  canWrite,
  status,
  query,
  isSearching,
  hasCalls,
  onSearchOlder,
}: EmptyTimelineProps) {
  const { t, locale } = useTranslation('messaging');
  const { use } = useShell();
  const { place, name } = talk;
  if (isSearching || status === 'idle' || status === 'loading') return <Skeleton shape="message" rows={6} />;
  if (hasCalls) return null;
  if (query) {
    return (
      <EmptyRoom
        scene="telescope"
        title={t('channel.emptySearchTitle')}
        verb={communityMessagingCopy(locale, 'searchOlder')}
        onAct={onSearchOlder}
      />
    );
  }
  return (
    <EmptyRoom
      scene="letterbox"
      title={t('redesign.firstTitle', { name })}
      text={talk.firstNote}
      verb={canWrite ? t('redesign.wave') : undefined}
      onAct={() => void use(directWriting).send(place, { body: '👋' })}
    >
      {talk.mutualCommunities && <small>{talk.mutualCommunities}</small>}
    </EmptyRoom>
  );
}

import { useEffect, useRef, useState } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import type { WorkspaceChannel } from '#communities/records/workspaceCommunity.ts';
import { useReadNotices } from '#notifications/inbox/useReadNotices.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import type { ChannelHistory } from '../history/channelHistory.ts';
import { followReading, type ReadingProgress } from '../list/readingProgress.ts';
import { channelReadPosition } from '../messages/channelReadPosition.ts';
import { isCallIn } from '../messages/isCallIn.ts';

/** Tells the backend how far the person reads a channel. Answers the message behind which the unread ones begin. */
export function useReadPosition(communityId: string, channel: WorkspaceChannel, history: ChannelHistory) {
  const { use } = useShell();
  const communities = use(communityStore);
  const position = use(channelReadPosition);
  const channelId = channel.id;
  const isAtEnd = useShellValue(
    shell => shell.attention,
    ({ isWindowFocused, isLeft, shown }) => isWindowFocused && !isLeft && shown.get(channelId) === true,
  );
  const newest = history.hasNewer ? undefined : history.messages.findLast(message => message.sequence !== null);
  // What a channel turns out to have got while nobody could tell was not read as it came.
  const [lastStatus, setLastStatus] = useState(history.status);
  if (lastStatus !== history.status) setLastStatus(history.status);
  const isReading = isAtEnd && history.status === 'ready' && lastStatus === 'ready';
  // The list of a forum shows titles alone: what calls somebody into a post is read there.
  useReadNotices(notice => isCallIn(notice, history.messages), isReading && channel.type !== 'forum');
  const [progress, setProgress] = useState<ReadingProgress>(() => {
    const { lastReadMessageId } = channel;
    return { newest: undefined, lastRead: lastReadMessageId, mark: lastReadMessageId };
  });
  const next = newest ? followReading(progress, newest.id, isReading) : progress;
  const sequence = newest?.sequence;
  const { lastRead, mark } = next;
  if (next.newest !== progress.newest || lastRead !== progress.lastRead || mark !== progress.mark) setProgress(next);

  useEffect(() => {
    if (!lastRead || !isReading) return;
    if (typeof sequence === 'number') void position.markRead({ channelId, messageId: lastRead, sequence });
    communities.clearChannelUnread({ communityId, channelId });
  }, [communities, position, communityId, channelId, lastRead, sequence, isReading]);

  const latest = useRef(lastRead);
  useEffect(() => {
    latest.current = lastRead;
  });
  useEffect(
    () => () => {
      if (latest.current) communities.setChannelReadPosition({ communityId, channelId }, latest.current);
    },
    [communities, communityId, channelId],
  );
  return mark;
}

import { useEffect, useMemo, useState } from 'react';
import type { WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import { useChannelMessagePin } from '#chat/live/useChannelMessagePin.ts';
import type { JumpTarget } from '#chat/messages/jumpTarget.ts';
import { ChannelMessages } from '#chat/screen/ChannelMessages.tsx';
import { ThreadPanel } from '#chat/threads/ThreadPanel.tsx';
import type { ThreadRecord } from '#chat/threads/threadService.ts';
import { communityStore } from '#communities/joined/communityStore.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { getChannelRights } from '#communities/rules/channelAccess.ts';
import { getCommunityAccess } from '#communities/rules/communityAccess.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { GuestChat } from './GuestChat.tsx';
import type { OpenMeetingChat } from './useMeetingChat.ts';
import './MeetingChat.css';

/** What people write beside the meeting. It stands in the room's channel, before, meanwhile and afterwards. */
export function MeetingChat({ chat: { isKnown, guestPlace, community, channel } }: { chat: OpenMeetingChat }) {
  const { t } = useTranslation('meetings');
  if (guestPlace) return <GuestChat place={guestPlace} />;
  if (community && channel) return <Chat key={channel.id} community={community} channel={channel} />;
  if (!isKnown) return <Skeleton shape="message" rows={5} />;
  return <EmptyRoom scene="letterbox" small title={t('chat.none')} text={t('chat.noneHint')} />;
}

interface OpenThread {
  readonly thread: ThreadRecord;
  readonly parentMessage: Pick<WorkspaceMessage, 'id' | 'authorId' | 'body' | 'editedAt' | 'deletedAt'> | undefined;
  readonly target?: JumpTarget | undefined;
}

function Chat({ community, channel }: { community: WorkspaceCommunity; channel: WorkspaceChannel }) {
  const { t } = useTranslation('meetings');
  const { use, userId } = useShell();
  const [open, setOpen] = useState<OpenThread>();
  const pin = useChannelMessagePin(channel.id);
  const access = useMemo(() => getCommunityAccess(userId, community), [userId, community]);
  const { canAnswer, longestText } = getChannelRights(access, channel);
  // Members and roles are only there for communities that a screen shows.
  useEffect(() => use(communityStore).openCommunity(community.id), [use, community.id]);
  return (
    // Whoever presses anywhere in it is in the chat, and their letters are.
    <div className="meetings-chat" data-talk tabIndex={-1}>
      <p>{t('chat.stays', { channel: `#${channel.name}` })}</p>
      {open ? (
        <ThreadPanel
          key={open.thread.id}
          {...open}
          canSend={canAnswer}
          longestText={longestText}
          community={community}
          currentUser={community.members.find(member => member.userId === userId) ?? { userId }}
          onClose={() => setOpen(undefined)}
        />
      ) : (
        <ChannelMessages
          community={community}
          channel={channel}
          access={access}
          searchQuery={undefined}
          target={undefined}
          pin={pin}
          onOpenThread={(thread, parentMessage, target) => setOpen({ thread, parentMessage, target })}
        />
      )}
    </div>
  );
}

import { useEffect, useMemo, useRef, useState } from 'react';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { getChannelSendBlockReason } from '#communities/rules/channelAccess.ts';
import { type CommunityAccess, hasCommunityPermission } from '#communities/rules/communityAccess.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { sendMessage } from '#shell/actions/sendMessage.ts';
import type { WorkspaceMessage } from '#shell/communities/workspaceMessage.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { joinCommunityDialog } from '#shell/menus/menuServices.ts';
import { blockedUserIds } from '#shell/navigation/badgeFacts.ts';
import type { useChannelMessagePin } from '#shell/realtime/useChannelMessagePin.ts';
import { useTypingIndicators } from '#shell/realtime/useTypingIndicators.ts';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { ErrorRetryCard } from '#ui/notices/ErrorStateCard.tsx';
import { MessageComposer } from '../composer/MessageComposer.tsx';
import { communityMessagingCopy } from '../copy/communityMessagingCopy.ts';
import { ChannelMessageList } from '../list/ChannelMessageList.tsx';
import type { ThreadRecord } from '../threads/threadService.ts';
import { createMessageActions } from './actions/createMessageActions.ts';
import { useReadPosition } from './reading/useReadPosition.ts';
import { useChannelTools } from './useChannelTools.ts';

/** A message that somebody wants to see. A new record for each time. */
export interface JumpTarget {
  readonly messageId: string;
}

interface ChannelMessagesProps {
  community: WorkspaceCommunity;
  channel: WorkspaceChannel;
  access: CommunityAccess;
  searchQuery: string | undefined;
  target: JumpTarget | undefined;
  pin: ReturnType<typeof useChannelMessagePin>;
  onOpenThread: (thread: ThreadRecord, on: WorkspaceMessage) => void;
}

/** Reading and writing in a channel: gives the list and the composer what the shell holds. */
export function ChannelMessages(props: ChannelMessagesProps) {
  const { community, channel, access, searchQuery, target, pin, onOpenThread } = props;
  const shell = useShell();
  const { workspace, attention, dialogs, use } = shell;
  const locale = useLocale();
  const place = useMemo(() => ({ communityId: community.id, channelId: channel.id }), [community.id, channel.id]);
  const [replyToMessage, setReplyToMessage] = useState<WorkspaceMessage>();
  const [editingMessageId, setEditingMessageId] = useState<string>();
  const [highlightedMessageId, setHighlightedMessageId] = useState<string>();

  useEffect(() => {
    const close = workspace.openChannel(place);
    return () => {
      attention.hide(place.channelId);
      close();
    };
  }, [workspace, attention, place]);
  const latest = useRef({ pin, onOpenThread });
  useEffect(() => {
    latest.current = { pin, onOpenThread };
  });
  const actions = useMemo(
    () =>
      createMessageActions(shell, place, {
        replyTo: setReplyToMessage,
        edit: setEditingMessageId,
        highlight: setHighlightedMessageId,
        showThread: (thread, on) => latest.current.onOpenThread(thread, on),
        getPin: () => latest.current.pin,
      }),
    [shell, place],
  );
  useEffect(() => {
    if (target) actions.onOpenOriginal(target.messageId);
  }, [actions, target]);

  const history = useShellValue(
    shell => shell.workspace.messages.of(place.channelId),
    history => history,
  );
  const unreadCursor = useReadPosition(place.communityId, channel, history);
  const { typingNames, sendTypingStart, sendTypingStop } = useTypingIndicators(place);
  const blocked = useStoreValue(use(blockedUserIds));
  const tools = useChannelTools(community, channel, access);
  const blockReason = getChannelSendBlockReason(access, channel);
  const joining = access.isVisitor ? use(joinCommunityDialog) : null;
  const isPublic = community.visibility === 'public' && community.publicReadEnabled === true;

  return (
    <>
      {!history.messages.length && (history.status === 'idle' || history.status === 'loading') ? (
        <div className="chat-list-empty">
          <Skeleton shape="message" rows={8} />
        </div>
      ) : (
        <ChannelMessageList
          community={community}
          messages={history.messages}
          searchQuery={searchQuery}
          currentUserId={access.userId}
          canModerate={hasCommunityPermission(access, 'moderateMessages')}
          readReceiptsEnabled={false}
          highlightedMessageId={highlightedMessageId}
          editingMessageId={editingMessageId}
          typingNames={typingNames}
          blockedUserIds={blocked}
          announcement={channel.type === 'announcement'}
          unreadCursor={unreadCursor}
          readIssue={
            history.status === 'failed' && <ErrorRetryCard onRetry={() => void workspace.refreshChannel(place)} />
          }
          onNearBottomChange={isNear => attention.show(place.channelId, isNear)}
          onLeaveHighlight={() => setHighlightedMessageId(undefined)}
          onReturnToNewest={() => void workspace.returnToNewest(place)}
          onReachStart={history.hasOlder ? () => workspace.loadOlder(place) : undefined}
          onReachEnd={history.hasNewer ? () => workspace.loadNewer(place) : undefined}
          actions={actions}
        />
      )}
      <MessageComposer
        currentUserId={access.userId}
        communityId={place.communityId}
        channel={channel}
        canPublishToFeed={
          channel.type === 'text' && isPublic && !channel.isPrivate && channel.publicReadEnabled === true
        }
        replyToMessage={replyToMessage}
        replyToMember={community.members.find(one => one.userId === replyToMessage?.authorId)}
        onCancelReply={() => setReplyToMessage(undefined)}
        onSendMessage={draft => sendMessage(shell, place, draft)}
        onTypingStart={sendTypingStart}
        onTypingStop={sendTypingStop}
        disabledReason={blockReason && communityMessagingCopy(locale, blockReason)}
        disabledActionLabel={joining ? communityMessagingCopy(locale, 'joinCommunity') : undefined}
        onDisabledAction={joining ? () => void dialogs.open(joining, { community }) : undefined}
        canInvite={tools.onOpenInvite !== undefined}
        canEditTopic={tools.onOpenTopic !== undefined}
        canCreatePoll={hasCommunityPermission(access, 'sendMessages')}
        {...tools}
        onOpenPoll={() =>
          void dialogs.open(async () => (await import('../polls/CreatePollModal.tsx')).CreatePollModal, {
            channelName: channel.name,
            onCreate: poll => sendMessage(shell, place, { body: poll.question, poll }),
          })
        }
        mentionSurface={community.visibility}
        mentionCommunityName={community.name}
      />
    </>
  );
}

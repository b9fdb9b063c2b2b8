import { useEffect, useMemo } from 'react';
import { MessageText } from '#chat/body/MessageText.tsx';
import { messageStore } from '#chat/history/messageStore.ts';
import type { WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import { SendRecovery } from '#chat/list/SendRecovery.tsx';
import { useSpokenArrivals } from '#chat/list/useSpokenArrivals.ts';
import { useReadPosition } from '#chat/screen/useReadPosition.ts';
import { removeUnsentMessage, retryMessage } from '#chat/sending/sendMessage.ts';
import { Sticker } from '#chat/stickers/Sticker.tsx';
import { readStickerId } from '#chat/text/readStickerId.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useAuthors } from '#people/members/useAuthors.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { ErrorRetryCard } from '#ui/notices/ErrorStateCard.tsx';
import { RoomComposer } from './RoomComposer.tsx';
import { useRecentMessages } from './useRecentMessages.ts';
import './VoiceChannelChatPanel.css';

interface RoomChatProps {
  community: WorkspaceCommunity;
  channel: WorkspaceChannel;
}

/** What people write to each other beside the room. It goes to the room that is on screen, whichever one they are in. */
export function VoiceChannelChatPanel({ community, channel }: RoomChatProps) {
  const shell = useShell();
  const { use, attention, userId } = shell;
  const { t } = useTranslation('voice');
  const { t: tMessaging } = useTranslation('messaging');
  const { t: tLive } = useTranslation('live');
  const place = useMemo(() => ({ communityId: community.id, channelId: channel.id }), [community.id, channel.id]);
  useEffect(() => {
    const close = use(messageStore).openChannel(place);
    attention.show(place.channelId, true);
    return () => {
      attention.hide(place.channelId);
      close();
    };
  }, [use, attention, place]);
  const history = useShellValue(shell => shell.use(messageStore).of(channel.id));
  useReadPosition(community.id, channel, history);
  const blocked = useStoreValue(use(blockedUserIds));
  const messages = useRecentMessages(history.messages).filter(({ authorId }) => !blocked.includes(authorId));
  const { members } = useAuthors(community, history.messages);
  const nameOf = ({ authorId, webhookName }: WorkspaceMessage) =>
    members.find(member => member.userId === authorId)?.displayName || webhookName || tLive('chat.unknownUser');
  useSpokenArrivals(
    messages.map(message => ({
      id: message.clientMessageId ?? message.id,
      message,
      isOwn: message.authorId === userId,
    })),
    { isAtNewest: history.status === 'ready', nameOf: ({ message }) => nameOf(message) },
  );

  const isRead = history.status === 'ready' || history.status === 'stale';
  return (
    <section className="voice-chat" aria-label={t('room.chat')}>
      <h2>{t('room.chat')}</h2>
      <div>
        {history.status === 'failed' && (
          <ErrorRetryCard
            title={tMessaging('channel.loadFailed')}
            onRetry={() => void use(messageStore).refreshChannel(place)}
          />
        )}
        {messages.length > 0 && (
          <ol>
            {messages.map(message => (
              <li key={message.clientMessageId ?? message.id} data-message-id={message.id}>
                <strong>{nameOf(message)}</strong>
                <time dateTime={message.createdAt}>{dateTimeService.formatMessageTime(message.createdAt)}</time>
                {readStickerId(message.body) ? (
                  <Sticker stickerId={readStickerId(message.body)!} />
                ) : (
                  <MessageText body={message.body} currentUserId={userId} communityId={community.id} />
                )}
                {message.authorId === userId && (
                  <SendRecovery
                    message={message}
                    actions={{
                      onRetrySend: ({ id }) => retryMessage(shell, { ...place, id }),
                      onRemoveFailed: ({ id }) => removeUnsentMessage(shell, { ...place, id }),
                    }}
                  />
                )}
              </li>
            ))}
          </ol>
        )}
        {!messages.length && isRead && (
          <p>
            <strong>{tMessaging('channel.emptyTitle')}</strong>
            {t('room.chatHint')}
          </p>
        )}
      </div>
      <RoomComposer community={community} channel={channel} />
    </section>
  );
}

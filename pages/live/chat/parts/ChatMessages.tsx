import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { JumpToLatestControl } from '#chat/list/JumpToLatestControl.tsx';
import { useSpokenArrivals } from '#chat/list/useSpokenArrivals.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { findMember } from '#people/members/useMember.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { VirtualList, type VirtualListHandle } from '#ui/lists/VirtualList.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import type { LiveChat } from '../liveChat.ts';
import type { LiveChatMessage } from '../liveChatMessage.ts';
import { ChatLine } from './ChatLine.tsx';
import { ChatSend } from './ChatSend.tsx';
import type { LiveChatPendingSend } from './chatWriting.ts';
import '#chat/list/timelineArea.css';

interface ChatMessagesProps {
  chat: LiveChat;
  communityId: string;
}

/** In pixels, as in channels: so far from the end a button leads back. */
const far = 900;

/** What was said beside the stream, with the newest at the foot. */
export function ChatMessages({ chat, communityId }: ChatMessagesProps) {
  const shell = useShell();
  const { use, userId } = shell;
  const { t } = useTranslation('live');
  const list = useRef<VirtualListHandle>(null);
  const [isFar, setFar] = useState(false);
  // A lost connection takes nothing from a chat that was read, also if nobody has said anything there.
  const status = useStoreValue(chat, ({ status, settings }) => (status === 'error' && settings ? 'ready' : status));
  const sends = useStoreValue(chat.writing, ({ sends }) => sends);
  const isHeldUp = useStoreValue(chat.writing, ({ isHeldUp }) => isHeldUp);
  const canModerate = useStoreValue(chat, ({ settings }) => settings?.canModerate ?? false);
  const broadcasterId = useStoreValue(chat, ({ settings }) => settings?.publisherId);
  const blocked = useStoreValue(use(blockedUserIds));
  const all = useStoreValue(chat.messages);
  const messages = useMemo(() => all.filter(({ authorId }) => !blocked.includes(authorId)), [all, blocked]);
  const rows = useMemo(() => [...messages, ...sends], [messages, sends]);
  const isReading = useShellValue(
    shell => shell.attention,
    ({ isWindowFocused, isLeft }) => isWindowFocused && !isLeft,
  );
  const newest = all.at(-1)?.createdAt;
  useEffect(() => {
    if (isReading && newest) chat.readUntil.set(newest);
  }, [chat, isReading, newest]);

  useSpokenArrivals(
    messages.map(message => ({ id: message.id, message, isOwn: message.authorId === userId })),
    {
      isAtNewest: status !== 'connecting',
      nameOf: ({ message }) => message.webhookName ?? findMember(use, message.authorId)?.displayName,
    },
  );
  // Whoever says something belongs where it stands.
  const lastSend = sends.at(-1)?.id;
  useEffect(() => {
    if (lastSend) list.current?.showEnd();
  }, [lastSend]);

  const remove = useCallback(
    async ({ id, body }: LiveChatMessage) => {
      const verb = t('studioNav.removeMessage');
      // Lines move up while others write: it may not be the one that was aimed at.
      if (!(await askToConfirm(shell, { title: `${verb}?`, body, verb, tone: 'danger' }))) return;
      const answer = await chat.remove(id);
      if (!answer.ok) pushFailure(answer.error);
    },
    [shell, chat, t],
  );
  const draw = useCallback(
    (row: LiveChatMessage | LiveChatPendingSend) =>
      'authorId' in row ? (
        <ChatLine
          message={row}
          communityId={communityId}
          currentUserId={userId}
          broadcasterId={broadcasterId}
          badgeImages={chat.badgeImages}
          onRemove={canModerate ? remove : undefined}
        />
      ) : (
        <ChatSend
          send={row}
          isHeldUp={isHeldUp}
          writing={chat.writing}
          communityId={communityId}
          currentUserId={userId}
        />
      ),
    [chat, communityId, userId, broadcasterId, canModerate, remove, isHeldUp],
  );

  if (!rows.length) {
    if (status === 'connecting') return <Skeleton shape="line" rows={8} />;
    return <EmptyRoom scene={status === 'ready' ? 'letterbox' : 'door'} small title={t(`chat.empty.${status}`)} />;
  }
  return (
    <div className="chat-list-area">
      <ScrollArea>
        <VirtualList
          ref={list}
          className="live-chat-list"
          items={rows}
          estimate={28}
          label={t('chat.aria')}
          stickToEnd
          onMove={({ below }) => setFar(below > far)}
        >
          {draw}
        </VirtualList>
      </ScrollArea>
      {isFar && <JumpToLatestControl onReturn={() => list.current?.showEnd()} />}
    </div>
  );
}

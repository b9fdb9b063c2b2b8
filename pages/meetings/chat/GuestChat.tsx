import { useEffect, useState } from 'react';
import { MessageText } from '#chat/body/MessageText.tsx';
import { ShortComposer } from '#chat/composer/ShortComposer.tsx';
import { communityMessagingCopy } from '#chat/copy/communityMessagingCopy.ts';
import { useSpokenArrivals } from '#chat/list/useSpokenArrivals.ts';
import type { ChannelMessage } from '#chat/messages/channelMessage.ts';
import { messageService } from '#chat/messages/messageService.ts';
import { createUnconfirmedSends } from '#chat/messages/unconfirmedSends.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { findMember, useMember } from '#people/members/useMember.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { kept } from '#shell/kernel/kept.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { VirtualList } from '#ui/lists/VirtualList.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { type MeetingChatPlace, meetingChatService } from './meetingChatService.ts';

/** What somebody has begun to write outlives a look at another panel, and stays with its channel. */
const guestWriting = kept('meetingGuestWriting', () => ({
  drafts: createStore<ReadonlyMap<string, string>>(new Map()),
  unconfirmed: createUnconfirmedSends(),
}));

const longestText = 4_000;

/** What those who were invited from outside read and write: the meeting is all that they know of the community. */
export function GuestChat({ place }: { place: MeetingChatPlace }) {
  const { use, userId } = useShell();
  const { t } = useTranslation('meetings');
  const { t: tMessaging } = useTranslation('messaging');
  const messages = use(messageService);
  const { drafts, unconfirmed } = use(guestWriting);
  const [isSending, setSending] = useState(false);
  const blocked = useStoreValue(use(blockedUserIds));
  const { communityId, channelId, roomId: meetingRoomId, sessionId: meetingSessionId, canWrite } = place;
  const draft = useStoreValue(drafts, all => all.get(channelId) ?? '');
  const write = (text: string) => drafts.update(all => new Map(all).set(channelId, text));
  const chat = useLoaded(channelId, () => messages.listMessages({ communityId, channelId }));
  const { reload } = chat;
  useEffect(() => meetingChatService.follow(place, reload), [place, reload]);

  const said = chat.state === 'there' ? chat.data.items.filter(({ deletedAt }) => !deletedAt) : [];
  const rows = said.filter(({ authorId }) => !blocked.includes(authorId));
  useSpokenArrivals(
    rows.map(message => ({ id: message.id, message, isOwn: message.authorId === userId })),
    { isAtNewest: chat.state === 'there', nameOf: ({ message }) => findMember(use, message.authorId)?.displayName },
  );

  async function send() {
    setSending(true);
    const clientMessageId = unconfirmed.idFor(draft);
    const message = { communityId, channelId, meetingRoomId, meetingSessionId, body: draft, clientMessageId };
    const answer = await messages.sendMessage(message);
    setSending(false);
    if (!answer.ok) return pushFailure(answer.error);
    unconfirmed.settle(draft);
    // The panel may have been closed and opened again, and something new begun.
    if (drafts.getSnapshot().get(channelId) === draft) write('');
    reload();
  }
  return (
    <div className="meetings-chat" data-talk tabIndex={-1}>
      <ScrollArea>
        <WhenLoaded loaded={chat} skeleton={<Skeleton shape="message" rows={5} />}>
          {() =>
            rows.length ? (
              <VirtualList items={rows} estimate={58} label={t('aside.chat')} stickToEnd>
                {message => <Saying message={message} communityId={communityId} />}
              </VirtualList>
            ) : (
              <EmptyRoom scene="letterbox" small title={t('chat.nothing')} />
            )
          }
        </WhenLoaded>
      </ScrollArea>
      <ShortComposer
        text={draft}
        onWrite={write}
        onSend={() => void send()}
        label={tMessaging('channel.composerAria')}
        hint={t(canWrite ? 'chat.write' : 'chat.readOnly')}
        sendLabel={tMessaging('companion.send')}
        isClosed={!canWrite}
        isSending={isSending}
        isTextHeld={isSending}
        longestText={longestText}
        rows={2}
        communityId={communityId}
      />
    </div>
  );
}

function Saying({ message, communityId }: { message: ChannelMessage; communityId: string }) {
  const { userId } = useShell();
  const { locale } = useTranslation('meetings');
  const { authorId, body, createdAt } = message;
  const author = useMember(authorId);
  const name = author?.displayName || communityMessagingCopy(locale, 'unknownMember');
  return (
    <article className="meetings-chat-saying">
      <MemberAvatar member={author} userId={authorId} label={name} size={32} imageAlt="" />
      <div>
        <header>
          <strong>{name}</strong>
          <time dateTime={createdAt}>{dateTimeService.formatMessageTime(createdAt)}</time>
        </header>
        <MessageText body={body} currentUserId={userId} communityId={communityId} />
      </div>
    </article>
  );
}

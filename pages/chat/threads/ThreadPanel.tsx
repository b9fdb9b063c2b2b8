import { useEffect, useMemo, useRef } from 'react';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useAuthors } from '#people/members/useAuthors.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Aside } from '#ui/layout/Sheet.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { VirtualList, type VirtualListHandle } from '#ui/lists/VirtualList.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { MessageText } from '../body/MessageText.tsx';
import { communityMessagingCopy } from '../copy/communityMessagingCopy.ts';
import { EmojiText } from '../emoji/EmojiText.tsx';
import { messageStore } from '../history/messageStore.ts';
import { useMessage } from '../history/useMessage.ts';
import type { WorkspaceMessage } from '../history/workspaceMessage.ts';
import { useSpokenArrivals } from '../list/useSpokenArrivals.ts';
import type { JumpTarget } from '../messages/jumpTarget.ts';
import { nameFiles } from '../text/nameFiles.ts';
import { wordsForProduct, wordsOf } from '../text/wordsOf.ts';
import { TranslatedContent } from '../translation/TranslatedContent.tsx';
import { ThreadReplyBox } from './panel/ThreadReplyBox.tsx';
import { ThreadSaying } from './panel/ThreadSaying.tsx';
import { useReturnedEdits } from './panel/useReturnedEdits.ts';
import { useThread } from './panel/useThread.ts';
import type { ThreadMessage, ThreadRecord } from './threadService.ts';
import './ThreadPanel.css';

/** The message that a thread hangs on. */
export type ThreadParent = Pick<WorkspaceMessage, 'id' | 'authorId' | 'body' | 'createdAt' | 'editedAt' | 'deletedAt'>;

interface ThreadPanelProps {
  thread: ThreadRecord;
  /** Undefined when it is gone. */
  parentMessage: ThreadParent | undefined;
  /** Names a reply that is brought into view. */
  target?: JumpTarget | undefined;
  community: Pick<WorkspaceCommunity, 'members' | 'memberRosterCoverage'>;
  currentUser: Pick<WorkspaceMember, 'userId'> & Partial<WorkspaceMember>;
  canSend: boolean;
  longestText: number;
  onClose: () => void;
}

const none: readonly ThreadMessage[] = [];
/** So many pixels before the oldest reply at hand, earlier ones are asked for. */
const reach = 1_000;

/** The conversation on one message, beside the channel. */
export function ThreadPanel(props: ThreadPanelProps) {
  const { thread, target, community, currentUser, canSend, longestText } = props;
  const { t, locale } = useTranslation('messaging');
  const { t: tCommon } = useTranslation('common');
  const { t: tFeed } = useTranslation('feed');
  const { use } = useShell();
  const channels = use(messageStore);
  const { thread: loaded, add, change, readFurther } = useThread(thread, target?.replyId);
  const content = loaded.data;
  const { replies = none, summary = thread.summary, parent } = content ?? {};
  const parentMessage =
    useMessage(channels.of(thread.channelId), thread.parentMessageId) ?? parent ?? props.parentMessage;
  const said = useMemo(() => [...(parentMessage ? [parentMessage] : []), ...replies], [parentMessage, replies]);
  const { members } = useAuthors(community, said);
  const blocked = useStoreValue(use(blockedUserIds));

  const list = useRef<VirtualListHandle>(null);
  const reached = useRef<JumpTarget>(undefined);
  useEffect(() => {
    if (target?.replyId && target !== reached.current && list.current?.show(target.replyId)) reached.current = target;
  });

  const findAuthor = (userId: string) =>
    members.find(member => member.userId === userId) ?? (userId === currentUser.userId ? currentUser : undefined);
  const nameOf = (userId: string) => findAuthor(userId)?.displayName || communityMessagingCopy(locale, 'unknownMember');
  useSpokenArrivals(
    replies.map(message => ({
      id: message.id,
      message,
      isOwn: message.authorId === currentUser.userId,
      isHidden: blocked.includes(message.authorId),
    })),
    { isAtNewest: loaded.state === 'there', nameOf: ({ message }) => nameOf(message.authorId) },
  );
  const title = communityMessagingCopy(locale, 'threadTitle');
  const isGone = !parentMessage || Boolean(parentMessage.deletedAt);
  useReturnedEdits(isGone ? replies : said);
  const isHidden = parentMessage !== undefined && blocked.includes(parentMessage.authorId);
  // It consists of the message's first words, and says no more than that. Where there are none, it is stored in English.
  const firstWords = parentMessage?.body ? thread.name : wordsForProduct;
  const shownName = isHidden ? t('channel.blockedTitle') : nameFiles(t, firstWords);
  const name = isGone ? communityMessagingCopy(locale, 'originalDeleted') : shownName;
  const { replyCount, unreadCount } = summary ?? { replyCount: 0, unreadCount: 0 };
  const counts = [joinLabel(tFeed('replies'), writeNumber(replyCount, locale), locale)];
  if (unreadCount > 0) counts.push(joinLabel(t('channel.unread'), writeNumber(unreadCount, locale), locale));

  const drawText = ({ id, authorId, body, createdAt, editedAt }: ThreadParent) => {
    if (blocked.includes(authorId)) return <p>{t('channel.blockedTitle')}</p>;
    const words = nameFiles(t, wordsOf(body));
    return (
      <TranslatedContent
        scope="communities"
        sourceId={id}
        revision={editedAt ?? createdAt}
        originalText={words}
        eligible={words === body}
      >
        {text => <MessageText body={text} currentUserId={currentUser.userId} communityId={thread.communityId} />}
      </TranslatedContent>
    );
  };
  const drawReply = (reply: ThreadMessage) => {
    const { id, authorId, createdAt, editedAt } = reply;
    return (
      <article className="chat-thread-reply">
        <MemberAvatar member={findAuthor(authorId)} userId={authorId} label={nameOf(authorId)} size={32} imageAlt="" />
        <div>
          <header>
            <strong>{nameOf(authorId)}</strong>
            <time dateTime={createdAt}>{dateTimeService.formatMessageTime(createdAt)}</time>
            {editedAt && <small>{t('message.edited')}</small>}
          </header>
          <ThreadSaying
            thread={thread}
            saying={reply}
            canSend={canSend}
            longestText={longestText}
            onChange={next => change({ id, ...next })}
            onDelete={() => change({ id }, true)}
          >
            {drawText(reply)}
          </ThreadSaying>
        </div>
      </article>
    );
  };
  const place = { communityId: thread.communityId, channelId: thread.channelId, id: thread.parentMessageId };
  return (
    <Aside className="chat-thread" tabIndex={-1} label={`${title}: ${name}`} onClose={props.onClose}>
      <header className="chat-thread-head">
        <div>
          <small>{title}</small>
          <h2>
            <EmojiText text={name} />
          </h2>
          <p>{counts.join(' · ')}</p>
        </div>
        <IconButton icon="close" label={tCommon('action.close')} onClick={props.onClose} />
      </header>
      <ScrollArea>
        <blockquote>
          {parentMessage && (
            <div className="chat-thread-author">
              <MemberAvatar
                member={findAuthor(parentMessage.authorId)}
                userId={parentMessage.authorId}
                label={nameOf(parentMessage.authorId)}
                size={24}
                imageAlt=""
              />
              <strong>{nameOf(parentMessage.authorId)}</strong>
            </div>
          )}
          {isGone ? (
            <p>{communityMessagingCopy(locale, 'originalDeleted')}</p>
          ) : (
            <ThreadSaying
              thread={thread}
              saying={parentMessage}
              canSend={canSend}
              longestText={longestText}
              onChange={next => {
                channels.editLocalMessage({ ...place, ...next });
                loaded.reload();
              }}
              onDelete={() => {
                channels.deleteLocalMessage(place);
                loaded.reload();
              }}
            >
              {drawText(parentMessage)}
            </ThreadSaying>
          )}
        </blockquote>
        <WhenLoaded loaded={loaded} skeleton={<Skeleton shape="message" rows={Math.min(4, replyCount || 1)} />}>
          {({ replies }) =>
            replies.length ? (
              <VirtualList
                ref={list}
                items={replies}
                estimate={58}
                label={tFeed('replies')}
                stickToEnd
                onMove={({ above }) => above < reach && readFurther()}
              >
                {drawReply}
              </VirtualList>
            ) : (
              <EmptyRoom
                scene="letterbox"
                small
                title={communityMessagingCopy(locale, 'threadEmpty')}
                text={communityMessagingCopy(locale, 'threadEmptyHelp')}
              />
            )
          }
        </WhenLoaded>
      </ScrollArea>
      <ThreadReplyBox thread={thread} canSend={canSend} longestText={longestText} onSent={add} />
    </Aside>
  );
}

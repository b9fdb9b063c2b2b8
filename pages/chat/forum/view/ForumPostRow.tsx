import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { communityMessagingCopy } from '../../copy/communityMessagingCopy.ts';
import { EmojiText } from '../../emoji/EmojiText.tsx';
import { messageStore } from '../../history/messageStore.ts';
import { useMessage } from '../../history/useMessage.ts';
import type { ForumPost } from '../forumPostService.ts';
import { forumTagLabel } from '../forumTagLabel.ts';

interface ForumPostRowProps {
  post: ForumPost;
  /** Undefined for somebody whom nobody knows any more. */
  author: WorkspaceMember | undefined;
  onOpen: () => void;
}

export function ForumPostRow({ post, author, onOpen }: ForumPostRowProps) {
  const { t, locale } = useTranslation('messaging');
  const { t: tFeed } = useTranslation('feed');
  const { tags, status, channelId, parentMessageId } = post;
  const { thread, deletedAt = post.deletedAt } =
    useMessage(useShell().use(messageStore).of(channelId), parentMessageId) ?? {};
  const { replyCount, unreadCount = 0, lastReplyAt = post.lastActivityAt } = { ...post, ...thread };
  const title = deletedAt ? communityMessagingCopy(locale, 'originalDeleted') : post.title;
  const facts = [
    author?.displayName ?? t('role.member'),
    replyCount !== undefined && joinLabel(tFeed('replies'), writeNumber(replyCount, locale), locale),
    dateTimeService.formatMessageTime(lastReplyAt),
  ];
  return (
    <button
      type="button"
      className="chat-forum-post"
      data-arrow-stop
      data-tooltip={communityMessagingCopy(locale, 'forumOpen', { title })}
      onClick={onOpen}
    >
      <MemberAvatar member={author} userId={post.authorId} size={38} imageAlt="" />
      <div>
        <strong>
          {status === 'resolved' && <Icon name="lock" size={14} />}
          <EmojiText text={title} />
        </strong>
        <small>
          {facts.filter(Boolean).join(' · ')}
          {unreadCount > 0 && <b>{t('thread.new', { count: unreadCount })}</b>}
        </small>
      </div>
      {tags.map(tag => (
        <Tag key={tag} tone={tag === 'Resolved' ? 'success' : 'neutral'} size="m">
          {forumTagLabel(tag, locale)}
        </Tag>
      ))}
      <Icon name="chevronRight" size={16} />
    </button>
  );
}

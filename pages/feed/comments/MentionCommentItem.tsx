import type { MouseEvent } from 'react';
import { ExternalLinkPreview } from '#chat/body/ExternalLinkPreview.tsx';
import { LinkOnlyPreview } from '#chat/body/LinkOnlyPreview.tsx';
import { MentionHoverCard } from '#chat/body/MentionHoverCard.tsx';
import { MessageText } from '#chat/body/MessageText.tsx';
import { clock } from '#core/realtime/clock.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pointBeside } from '#shell/notices/eventPoint.ts';
import { Awaited } from '#ui/lists/Awaited.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { useFeedAuthor } from '../author/useFeedAuthor.ts';
import type { FeedComment } from '../items/mentionFeedItem.ts';

interface MentionCommentItemProps {
  comment: FeedComment;
  /** Whose own emojis may stand in it. */
  communityId: string;
}

export function MentionCommentItem({ comment, communityId }: MentionCommentItemProps) {
  const { t } = useTranslation('feed');
  const { overlays, userId } = useShell();
  const { authorId, body, createdAt } = comment;
  const { member, name, username, isAwaited } = useFeedAuthor(authorId);
  const age = useStoreValue(clock, () => dateTimeService.formatRelativeTime(createdAt));
  const openProfile = (event: MouseEvent) => member && overlays.openProfile(member, pointBeside(event));
  return (
    <li className="feed-comment">
      <MentionHoverCard userId={authorId} handle={username}>
        <button
          type="button"
          disabled={!member}
          aria-label={t(member ? 'card.openCommentProfile' : 'card.commentProfileUnavailable')}
          onClick={openProfile}
        >
          <MemberAvatar member={member} userId={authorId} size={24} imageAlt="" />
        </button>
      </MentionHoverCard>
      <div>
        <strong>
          <button type="button" disabled={!member} onClick={openProfile}>
            {isAwaited ? <Awaited>{name}</Awaited> : name}
          </button>
        </strong>
        <time dateTime={createdAt} data-tooltip={dateTimeService.formatFullTimestamp(createdAt)}>
          {age}
        </time>
        <MessageText body={body} currentUserId={userId} communityId={communityId} />
        <LinkOnlyPreview body={body} allowInline />
        <ExternalLinkPreview body={body} compact inlineChip />
      </div>
    </li>
  );
}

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

export function MentionCommentItem({ comment }: { comment: FeedComment }) {
  const { t } = useTranslation('feed');
  const { overlays, userId } = useShell();
  const { member, name, isAwaited } = useFeedAuthor(comment.authorId);
  const age = useStoreValue(clock, () => dateTimeService.formatRelativeTime(comment.createdAt));
  return (
    <li className="feed-comment">
      <button
        type="button"
        disabled={!member}
        aria-label={t(member ? 'card.openCommentProfile' : 'card.commentProfileUnavailable')}
        onClick={event => member && overlays.openProfile(member, pointBeside(event))}
      >
        <MemberAvatar member={member} userId={comment.authorId} size={24} imageAlt="" />
      </button>
      <div>
        <strong>{isAwaited ? <Awaited>{name}</Awaited> : name}</strong>
        <time dateTime={comment.createdAt} data-tooltip={dateTimeService.formatFullTimestamp(comment.createdAt)}>
          {age}
        </time>
        <MessageText body={comment.body} currentUserId={userId} />
      </div>
    </li>
  );
}

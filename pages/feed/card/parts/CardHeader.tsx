import type { MouseEvent } from 'react';
import { MentionHoverCard } from '#chat/body/MentionHoverCard.tsx';
import { communityIconImageUrl } from '#communities/rules/communityMark.ts';
import { clock } from '#core/realtime/clock.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useVerified } from '#people/media/useVerified.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { eventPoint, pointBeside } from '#shell/notices/eventPoint.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Awaited } from '#ui/lists/Awaited.tsx';
import { Quiet } from '#ui/lists/Quiet.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { VerifiedBadge } from '#ui/people/VerifiedBadge.tsx';
import { useFeedAuthor } from '../../author/useFeedAuthor.ts';
import type { MentionFeedItem } from '../../items/mentionFeedItem.ts';
import { listFeedMenu, markRead, toggleSaved } from '../feedActions.ts';
import { useFeedPlace } from '../useFeedPlace.ts';

/** Who says it, where and when, and what one does with the post as a whole. */
export function CardHeader({ item }: { item: MentionFeedItem }) {
  const { t } = useTranslation('feed');
  const shell = useShell();
  const { authorId, createdAt, isUnread, isSaved } = item;
  const { member, name, username, isAwaited } = useFeedAuthor(authorId);
  const verified = useVerified(authorId);
  const age = useStoreValue(clock, () => dateTimeService.formatRelativeTime(createdAt));
  const { community, channel } = useFeedPlace(item);
  const openProfile = (event: MouseEvent) => member && shell.overlays.openProfile(member, pointBeside(event));
  const openMenu = (event: MouseEvent) =>
    shell.overlays.openContextMenu(eventPoint(event), t('card.more'), listFeedMenu(shell, item));
  const save = (
    <IconButton
      icon="bookmark"
      label={t(isSaved ? 'card.unsave' : 'card.save')}
      pressed={isSaved}
      onClick={() => void toggleSaved(shell, item)}
    />
  );
  return (
    <header className="feed-card-header">
      <MentionHoverCard userId={authorId} handle={username}>
        <button
          type="button"
          className="feed-card-face"
          disabled={!member}
          aria-label={t('card.openNamedProfile', { name })}
          onClick={openProfile}
        >
          <MemberAvatar member={member} userId={authorId} label={isAwaited ? '' : name} size={42} imageAlt="" />
        </button>
      </MentionHoverCard>
      <div>
        <strong>
          <button type="button" disabled={!member} onClick={openProfile}>
            {isAwaited ? <Awaited>{name}</Awaited> : name}
          </button>
          {verified && <VerifiedBadge {...verified} tabIndex={0} />}
        </strong>
        <p>
          {community && (
            <PlaceMark community={{ ...community, avatarUrl: communityIconImageUrl(community) }} size={16} />
          )}
          <span>{community?.name}</span>
          {channel && <span>· #{channel.name}</span>}
          <time dateTime={createdAt} data-tooltip={dateTimeService.formatFullTimestamp(createdAt)}>
            · {age}
          </time>
        </p>
      </div>
      <Quiet>
        {!isSaved && save}
        <IconButton icon="more" label={t('card.more')} onClick={openMenu} />
      </Quiet>
      {isSaved && save}
      {isUnread && (
        <button
          type="button"
          className="feed-card-new"
          data-tooltip={t('card.markRead')}
          aria-label={t('card.markRead')}
          onClick={() => void markRead(shell, item)}
        >
          {t('card.new')}
        </button>
      )}
    </header>
  );
}

import type { MouseEvent } from 'react';
import { MentionHoverCard } from '#chat/body/MentionHoverCard.tsx';
import { communityIconImageUrl } from '#communities/rules/communityMark.ts';
import { clock } from '#core/realtime/clock.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useVerified } from '#people/media/useVerified.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { eventPoint, pointBeside } from '#shell/notices/eventPoint.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import type { MenuItems } from '#ui/layers/MenuPopup.tsx';
import { Awaited } from '#ui/lists/Awaited.tsx';
import { Quiet } from '#ui/lists/Quiet.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { VerifiedBadge } from '#ui/people/VerifiedBadge.tsx';
import { useFeedAuthor } from '../author/useFeedAuthor.ts';
import type { FeedEntry } from '../items/feedEntry.ts';
import { useFeedPlace } from './useFeedPlace.ts';

interface EntryHeaderProps {
  entry: Pick<FeedEntry, 'communityId' | 'authorId' | 'createdAt' | 'isUnread' | 'isSaved'> & {
    readonly channelId?: string;
  };
  onSave(): void;
  onRead(): void;
  menu(): MenuItems;
}

/** Who says it, where and when, and what one does with the entry as a whole. */
export function EntryHeader({ entry, onSave, onRead, menu }: EntryHeaderProps) {
  const { t, locale } = useTranslation('feed');
  const shell = useShell();
  const { authorId, createdAt, isUnread, isSaved } = entry;
  const { member, name, username, isAwaited } = useFeedAuthor(authorId);
  const verified = useVerified(authorId);
  const age = useStoreValue(clock, () => dateTimeService.formatRelativeTime(createdAt));
  const { community, channel } = useFeedPlace(entry);
  const openProfile = (event: MouseEvent) => member && shell.overlays.openProfile(member, pointBeside(event));
  const openMenu = (event: MouseEvent) => shell.overlays.openContextMenu(eventPoint(event), t('card.more'), menu());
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
        {/* biome-ignore lint/a11y/useSemanticElements: a fieldset is for fields */}
        <p role="group" aria-label={t('card.source')}>
          {community && (
            <PlaceMark community={{ ...community, avatarUrl: communityIconImageUrl(community) }} size={16} />
          )}
          <span>{community?.name ?? <Awaited>{t('card.unknownCommunity')}</Awaited>}</span>
          {channel && <span>· #{channel.name}</span>}
          <time dateTime={createdAt} data-tooltip={dateTimeService.formatFullTimestamp(createdAt)}>
            · {age}
          </time>
        </p>
      </div>
      <Quiet>
        <IconButton icon="more" label={t('card.more')} onClick={openMenu} />
      </Quiet>
      <Quiet shown={isSaved}>
        <IconButton
          icon="bookmark"
          label={t(isSaved ? 'card.unsave' : 'card.save')}
          pressed={isSaved}
          onClick={onSave}
        />
      </Quiet>
      {!isUnread && (
        <small className="feed-card-read">
          <Icon name="check" size="sm" /> {t('home.read')}
        </small>
      )}
      {isUnread && (
        <button
          type="button"
          className="feed-card-new"
          data-tooltip={t('card.markRead')}
          aria-label={joinLabel(t('card.new'), t('card.markRead'), locale)}
          onClick={onRead}
        >
          {t('card.new')}
        </button>
      )}
    </header>
  );
}

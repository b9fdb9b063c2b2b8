import { nameFiles } from '#chat/text/nameFiles.ts';
import { CommunityMark } from '#communities/branding/CommunityArt.tsx';
import { communityStore } from '#communities/joined/communityStore.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import type { ProfileActivity } from '../../../records/memberProfile.ts';
import './Activity.css';

const icons: Readonly<Record<ProfileActivity['type'], IconName>> = {
  media_share: 'image',
  reply: 'reply',
  reaction: 'smile',
  voice_join: 'voice',
  mention: 'bell',
  message_post: 'hash',
};

interface ActivityProps {
  activity: ProfileActivity;
  /** The pictures that came with it; missing until they are known. */
  pictures: readonly string[] | undefined;
}

/** One thing that somebody did where the viewer may see it, and the way there. */
export function Activity({ activity, pictures }: ActivityProps) {
  const { t, locale } = useTranslation('profile');
  const { t: tMessaging } = useTranslation('messaging');
  const shell = useShell();
  const { type, communityId = '', channelId, messageId, title, preview, createdAt } = activity;
  const community = useShellValue(
    ({ use }) => use(communityStore),
    communities => communities.find(({ id }) => id === communityId),
  );
  // The title also names the channel.
  const [placeName = title] = title.split(' · ');
  const place = { communityId, ...(channelId && { channelId }), ...(messageId && { messageId }) };
  const [before, after] = t(`activity.${type}`, { place: '\n' }).split('\n');
  return (
    <button
      type="button"
      className="people-page-did"
      onClick={() => void openDeepLink(shell, { type: 'community', ...place })}
    >
      <span className="people-page-did-where">
        <CommunityMark community={community ?? { id: communityId, name: placeName, icon: '' }} size={40} />
        <Icon name={icons[type]} size={12} />
      </span>
      <span>
        <small>
          <span>
            {before}
            <b>{title}</b>
            {after}
          </span>
          <time dateTime={createdAt}>{dateTimeService.formatRelativeTime(createdAt, { locale })}</time>
        </small>
        {nameFiles(tMessaging, preview)}
        {type === 'media_share' && pictures?.length !== 0 && (
          <span className="people-page-did-pictures">
            {pictures?.map(url => (
              <PageImage key={url} src={url} alt="" loading="lazy" draggable={false} />
            ))}
          </span>
        )}
      </span>
    </button>
  );
}

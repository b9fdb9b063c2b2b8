import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useNames } from '#people/media/useNames.ts';
import { communityMessagingCopy } from '../../copy/communityMessagingCopy.ts';
import type { MessageView } from './messageView.ts';

export interface Author {
  readonly name: string;
  /** What the button of the picture says. */
  readonly profileLabel: string;
  readonly hasProfile: boolean;
  /** The name only stands in until the members are there. */
  readonly isAwaited: boolean;
}

/** How the author of a message is shown, also one whom the community doesn't know. */
export function useAuthor(
  authorId: string,
  member: WorkspaceMember | undefined,
  { isRosterPartial }: MessageView,
): Author {
  const { t, locale } = useTranslation('messaging');
  const { t: tCommunity } = useTranslation('community');
  // Faces are often there before the members, and know their names.
  const { displayName: faceName } = useNames(authorId, { displayName: '', username: '' });
  // Of the reader's own membership everything but the name is known early.
  if (!member?.displayName && isRosterPartial) {
    const notLoaded = tCommunity('roster.profileNotLoaded');
    return { name: faceName || notLoaded, profileLabel: notLoaded, hasProfile: false, isAwaited: !faceName };
  }
  const name = member?.displayName || communityMessagingCopy(locale, 'deletedUser');
  // Anybody may take that name, but only who is gone has no handle.
  const hasProfile = Boolean(member && (member.username || name.trim().toLowerCase() !== 'deleted user'));
  const profileLabel = hasProfile
    ? t('header.openProfile', { name })
    : communityMessagingCopy(locale, 'profileUnavailable');
  return { name, profileLabel, hasProfile, isAwaited: false };
}

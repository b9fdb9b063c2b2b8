import {
  defaultPrivacySettings,
  eachPart,
  type ProfilePart,
  type ProfilePrivacyProjection,
  type ProfilePrivacySettings,
} from '../profilePrivacy.ts';
import type { ProfileViewing } from '../profilePrivacyService.ts';

/** Strangers never see these, whatever the settings say. */
const forAcquaintances: readonly ProfilePart[] = [
  'showActivity',
  'showMedia',
  'showCommunities',
  'showFriends',
  'showFollows',
];

/** Answers for the backend where there is none. Everybody but the person has the settings of a new account. */
export function projectDemoPrivacy(
  { targetUserId, viewerUserId, hasSharedCommunity, isFriend }: ProfileViewing,
  own: ProfilePrivacySettings,
): ProfilePrivacyProjection {
  const isSelf = targetUserId === viewerUserId;
  const settings = isSelf ? own : defaultPrivacySettings;
  const { visibility } = settings;
  const canViewProfile =
    isSelf ||
    visibility === 'everyone' ||
    (visibility === 'shared_communities' && hasSharedCommunity) ||
    (visibility === 'friends' && isFriend);
  const isRelated = isSelf || hasSharedCommunity || isFriend;
  const isShown = (part: ProfilePart) =>
    (settings[part] || (isSelf && part === 'showOnlineStatus')) && (isRelated || !forAcquaintances.includes(part));
  return { visibility, canViewProfile, ...eachPart(part => canViewProfile && isShown(part)) };
}

import { type MemberProfile, noStats } from '../records/memberProfile.ts';
import { type ProfilePrivacyProjection, restrictedPrivacyProjection } from './profilePrivacy.ts';

/** Takes from a profile what this viewer may not see. */
export function applyProjection<Profile extends MemberProfile>(
  profile: Profile,
  projection: ProfilePrivacyProjection,
): Profile {
  if (!projection.canViewProfile) {
    return {
      ...profile,
      ...withoutCommunities,
      status: 'offline',
      statusText: undefined,
      location: undefined,
      timezone: undefined,
      bio: 'This profile is private.',
      tags: [],
      activities: [],
      media: [],
      stats: noStats,
      privacy: restrictedPrivacyProjection,
      privacyRestricted: true,
    };
  }
  const { showOnlineStatus, showLocation, showTimezone, showActivity, showMedia, showCommunities, showFollows } =
    projection;
  return {
    ...profile,
    ...(!showOnlineStatus && { status: 'offline', statusText: undefined }),
    location: showLocation ? (projection.location ?? profile.location) : undefined,
    timezone: showTimezone ? (projection.timezone ?? profile.timezone) : undefined,
    ...(!showActivity && { activities: [] }),
    ...(!showMedia && { media: [] }),
    ...(!showCommunities && withoutCommunities),
    stats: {
      ...profile.stats,
      ...(!showCommunities && { communities: 0, roles: 0 }),
      ...(!showFollows && { followers: 0, following: 0 }),
    },
    privacy: projection,
    privacyRestricted: false,
  };
}

const withoutCommunities = { roles: [], communityRoles: [], mainCommunityId: undefined, topRole: undefined };

/*
 * Describes a person with the activities, photos and counts that their card and profile show. Two
 * lists exist at run time as well, and the types of activities and counts are derived from them,
 * so a new name is added to the list and the type follows. The fields are readonly: a change means
 * building a new object.
 */
import type { ProfilePrivacyProjection } from '../privacy/profilePrivacy.ts';
import type { ProfileCommunityEntry } from '../profile/profileScreenService.ts';

export const activityKinds = ['mention', 'reply', 'reaction', 'media_share', 'voice_join', 'message_post'] as const;

/**
 * An activity may lack any of the three ids that say where it happened, so check them before
 * leading anywhere.
 */
export interface ProfileActivity {
  readonly id: string;
  readonly type: (typeof activityKinds)[number];
  readonly communityId?: string;
  readonly channelId?: string;
  readonly messageId?: string;
  readonly title: string;
  readonly preview: string;
  readonly createdAt: string;
}

export interface ProfilePhoto {
  readonly id: string;
  readonly type: 'image';
  readonly url: string;
  readonly thumbnailUrl?: string;
  readonly title?: string;
  readonly createdAt: string;
}

/**
 * Each name becomes a required key of ProfileStats and starts at 0 in noStats.
 */
export const profileCounts = [
  'communities',
  'posts',
  'mentions',
  'reactions',
  'followers',
  'following',
  'roles',
] as const;
export type ProfileStats = Readonly<Record<(typeof profileCounts)[number], number>>;

/** Somebody as their card and their profile show them. */
export interface MemberProfile {
  /** The person's, not the membership's. */
  readonly id: string;
  readonly displayName: string;
  readonly username: string;
  /**
   * Written as optional and as undefined, so that a builder may set the key without having a
   * value.
   */
  readonly avatarUrl?: string | undefined;
  readonly coverUrl?: string | undefined;
  /**
   * Profiles say "busy" where the backend says "dnd". toProfileStatus translates on the way in.
   */
  readonly status: 'online' | 'idle' | 'busy' | 'offline';
  readonly statusText?: string | undefined;
  readonly joinedAt: string;
  readonly bio: string;
  readonly location?: string | undefined;
  readonly timezone?: string | undefined;
  readonly preferredLanguage?: string | undefined;
  readonly roles: readonly string[];
  readonly tags: readonly string[];
  readonly topRole?: string | undefined;
  readonly mainCommunityId?: string | undefined;
  /**
   * These name the community that each role belongs to, which the plain names in roles don't.
   */
  readonly communityRoles: readonly { readonly communityId: string; readonly roleName: string }[];
  /** Those that the owner shows, where they were read with the rest. */
  readonly communities?: readonly ProfileCommunityEntry[] | undefined;
  readonly activities: readonly ProfileActivity[];
  readonly media: readonly ProfilePhoto[];
  readonly stats: ProfileStats;
  readonly isCurrentUser: boolean;
  readonly isFollowing: boolean;
  readonly onboardingCompleted: boolean;
  readonly activityScore?: number | undefined;
  readonly privacy: ProfilePrivacyProjection;
  readonly privacyRestricted?: boolean;
}

/**
 * Object.fromEntries forgets which keys it was given, hence the cast. It holds because the keys
 * come from profileCounts itself.
 */
export const noStats = Object.fromEntries(profileCounts.map(count => [count, 0])) as ProfileStats;

import { isRecord } from '#core/values/isRecord.ts';
import { parseProjectionRow } from '../../privacy/profilePrivacy.ts';
import {
  activityKinds,
  type MemberProfile,
  type ProfileActivity,
  type ProfilePhoto,
  type ProfileStats,
  profileCounts,
} from '../../records/memberProfile.ts';
import { toProfileStatus } from '../../records/memberStatus.ts';
import { isPlaceholderBio } from '../../records/profileRecord.ts';

type Row = Readonly<Record<string, unknown>>;

const record = (value: unknown): Row => (isRecord(value) ? value : {});
const rows = (value: unknown): Row[] => (Array.isArray(value) ? value.filter(isRecord) : []);
const text = (value: unknown) => (typeof value === 'string' && value ? value : undefined);
const written = (value: unknown) => (isPlaceholderBio(text(value)) ? undefined : text(value));
const hasTexts = (row: Row, names: readonly string[]) => names.every(name => typeof row[name] === 'string');

/** Lays what the backend lets this viewer see over what is known of somebody. */
export function mapProfileDomain(base: MemberProfile, reply: unknown): MemberProfile {
  const domain = record(reply);
  if (domain.can_view_profile !== true) return { ...base, bio: 'This profile is private.', privacyRestricted: true };
  const profile = record(domain.profile);
  const communityRoles = rows(domain.roles)
    .filter(row => hasTexts(row, ['community_id', 'role_name']))
    .map(row => ({ communityId: String(row.community_id), roleName: String(row.role_name) }));
  const roles = [...new Set(communityRoles.map(role => role.roleName))];
  const tags = Array.isArray(profile.tags) ? profile.tags.filter(tag => typeof tag === 'string') : [];
  const username = text(profile.username);
  const privacy: Row = { can_view_profile: true, ...record(domain.privacy) };
  const { location, timezone } = profile;
  return {
    ...base,
    displayName: text(profile.display_name)?.trim() || username || base.username,
    username: username ?? base.username,
    avatarUrl: text(profile.avatar_url),
    coverUrl: text(profile.cover_url),
    status: toProfileStatus(profile.status),
    statusText: written(profile.status_text),
    bio: written(profile.bio) ?? '',
    joinedAt: text(profile.created_at) ?? base.joinedAt,
    location: text(location),
    timezone: text(timezone),
    preferredLanguage: text(profile.preferred_language),
    onboardingCompleted:
      typeof profile.onboarding_completed === 'boolean' ? profile.onboarding_completed : base.onboardingCompleted,
    communityRoles,
    roles,
    topRole: roles[0],
    mainCommunityId: communityRoles[0]?.communityId,
    tags,
    activities: rows(domain.activities).flatMap(readActivity),
    media: rows(domain.media).flatMap(readMedia),
    stats: readStats(record(domain.stats)),
    privacy: parseProjectionRow({ ...privacy, profile_visibility: privacy.visibility, location, timezone }),
    privacyRestricted: false,
  };
}

function readActivity(row: Row): ProfileActivity[] {
  const type = activityKinds.find(kind => kind === row.type);
  if (!type || !hasTexts(row, ['id', 'title', 'preview', 'created_at'])) return [];
  const [communityId, channelId, messageId] = [text(row.community_id), text(row.channel_id), text(row.message_id)];
  return [
    {
      id: String(row.id),
      type,
      ...(communityId && { communityId }),
      ...(channelId && { channelId }),
      ...(messageId && { messageId }),
      title: String(row.title),
      preview: String(row.preview),
      createdAt: String(row.created_at),
    },
  ];
}

function readMedia(row: Row): ProfilePhoto[] {
  if (!hasTexts(row, ['id', 'url', 'created_at'])) return [];
  const [thumbnailUrl, title] = [text(row.thumbnail_url), text(row.title)];
  return [
    {
      id: String(row.id),
      type: 'image',
      url: String(row.url),
      ...(thumbnailUrl && { thumbnailUrl }),
      ...(title && { title }),
      createdAt: String(row.created_at),
    },
  ];
}

const readStats = (row: Row): ProfileStats =>
  Object.fromEntries(
    profileCounts.map(name => {
      const count = row[name];
      return [name, typeof count === 'number' && Number.isFinite(count) ? Math.max(0, count) : 0];
    }),
  ) as ProfileStats;

import { isRecord } from '#core/values/isRecord.ts';
import { toProfileStatus } from './memberStatus.ts';

/** What somebody says of themselves, as the person who asks may know it. */
export interface ProfileRecord {
  readonly id: string;
  readonly username: string;
  readonly displayName: string;
  readonly avatarUrl?: string | undefined;
  readonly coverUrl?: string | undefined;
  readonly status: 'online' | 'idle' | 'busy' | 'offline';
  readonly statusText?: string | undefined;
  readonly bio: string;
  readonly location?: string | undefined;
  readonly timezone?: string | undefined;
  readonly preferredLanguage?: string | undefined;
  readonly tags: readonly string[];
  readonly onboardingCompleted: boolean;
  readonly accentColor?: string | undefined;
  readonly joinedAt: string;
  readonly updatedAt?: string | undefined;
}

const text = (value: unknown) => (typeof value === 'string' ? value : undefined);

/** Undefined for a profile that the viewer may not see, and for one without an id, a name or a beginning. */
export function toProfileRecord(reply: unknown): ProfileRecord | undefined {
  if (!isRecord(reply) || reply.can_view_profile !== true || !isRecord(reply.profile)) return undefined;
  const { profile } = reply;
  const [id, username, displayName] = [text(profile.id), text(profile.username), text(profile.display_name)];
  const joinedAt = text(profile.created_at);
  if (!id || !username || !displayName || !joinedAt) return undefined;
  return {
    id,
    username,
    displayName,
    avatarUrl: text(profile.avatar_url),
    coverUrl: text(profile.cover_url),
    status: toProfileStatus(profile.status),
    statusText: text(profile.status_text),
    bio: text(profile.bio) ?? '',
    location: text(profile.location),
    timezone: text(profile.timezone),
    preferredLanguage: text(profile.preferred_language),
    tags: Array.isArray(profile.tags) ? profile.tags.filter(tag => typeof tag === 'string') : [],
    onboardingCompleted: profile.onboarding_completed === true,
    accentColor: text(profile.accent_color),
    joinedAt,
    updatedAt: text(profile.updated_at),
  };
}

/** Nobody wrote it: older accounts were given these words. */
export const isPlaceholderBio = (words: string | null | undefined): boolean =>
  ['', 'New to Corvela'].includes(words?.trim() ?? '');

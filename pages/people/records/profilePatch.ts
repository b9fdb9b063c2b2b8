/*
 * Holds the limits for profile changes, finds what breaks them, and brings a change into the form
 * that is sent. A field left out stays as it is, while null or blank text clears those that may be
 * empty. toSentPatch checks no limits, so findPatchFault has to come first.
 */
import { keysOf } from '#core/values/keysOf.ts';
import { isPlaceholderBio, type ProfileRecord } from './profileRecord.ts';

/** What people change of their profile. Null takes it away; pictures and the handle have ways of their own. */
export interface ProfilePatch {
  readonly displayName?: string;
  readonly status?: ProfileRecord['status'];
  readonly statusText?: string;
  readonly bio?: string | null;
  readonly preferredLanguage?: string | null;
  readonly tags?: readonly string[];
  readonly location?: string | null;
  readonly timezone?: string | null;
  readonly accentColor?: string | null;
}

export const longestProfileTexts = {
  displayName: 80,
  statusText: 120,
  bio: 500,
  preferredLanguage: 48,
  location: 120,
  timezone: 80,
} as const;
const mostProfileTags = 12;
const longestProfileTag = 32;

const names = {
  statusText: 'Status text',
  bio: 'Bio',
  preferredLanguage: 'Preferred language',
  location: 'Location',
  timezone: 'Timezone',
} as const;

/** Why the backend would refuse it, for the log. */
export function findPatchFault(patch: ProfilePatch): string | undefined {
  const { displayName, tags } = patch;
  const longest = longestProfileTexts.displayName;
  // A name can be left out but not cleared. It is measured without the spaces around it, so 80
  // letters between two spaces pass.
  if (displayName !== undefined && (!displayName.trim() || displayName.trim().length > longest)) {
    return `Display name must be 1-${longest} characters.`;
  }
  for (const field of keysOf(names)) {
    const most = longestProfileTexts[field];
    // Null and missing fields count as 0 and pass. Here the spaces around the text are counted.
    if ((patch[field]?.length ?? 0) > most) return `${names[field]} must be ${most} characters or fewer.`;
  }
  // A blank tag yields an empty string, which every() takes as a no. An empty list passes, and so
  // removes all tags.
  const isTag = (tag: string) => tag.trim() && tag.trim().length <= longestProfileTag;
  if (tags && (tags.length > mostProfileTags || !tags.every(isTag))) {
    return `Use up to ${mostProfileTags} profile tags of ${longestProfileTag} characters or fewer.`;
  }
  return undefined;
}

/**
 * The || matters: "  " is trimmed to an empty string, which ?? would let through, and becomes
 * null.
 */
const orNull = (value: string | null) => value?.trim() || null;

/** The patch as the backend takes it. */
export function toSentPatch(patch: ProfilePatch): Record<string, unknown> {
  const { displayName, status, statusText, tags, accentColor } = patch;
  // Only fields that the patch names get a key, so the rest isn't sent at all.
  const sent: Record<string, unknown> = {};
  if (displayName !== undefined) sent.displayName = displayName.trim();
  if (status !== undefined) sent.status = status === 'busy' ? 'dnd' : status;
  // The words given to older accounts are sent as an empty text, as if nothing had been written.
  if (statusText !== undefined) sent.statusText = isPlaceholderBio(statusText) ? '' : statusText.trim();
  if (tags !== undefined) sent.tags = tags.map(tag => tag.trim());
  if (accentColor !== undefined) sent.accentColor = accentColor;
  for (const field of ['bio', 'preferredLanguage', 'location', 'timezone'] as const) {
    const value = patch[field];
    if (value !== undefined) sent[field] = orNull(value);
  }
  return sent;
}

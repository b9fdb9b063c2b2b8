import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { ProfilePatch } from '../records/profilePatch.ts';
import { isPlaceholderBio, type ProfileRecord } from '../records/profileRecord.ts';

export const profileFields = [
  ...(['displayName', 'statusText', 'bio', 'tags', 'location', 'timezone', 'preferredLanguage'] as const),
];
type ProfileTexts = Readonly<Record<(typeof profileFields)[number], string>>;

/** What somebody has written of their own profile and not stored yet. It outlasts the settings, which any click closes. */
export const profileDraft = kept('profileDraft', () => createStore<Partial<ProfileTexts>>({}));

const separator = ', ';

/** The stored profile as the fields show it. */
export const toTexts = (record: ProfileRecord): ProfileTexts => ({
  displayName: record.displayName,
  statusText: isPlaceholderBio(record.statusText) ? '' : (record.statusText ?? ''),
  bio: isPlaceholderBio(record.bio) ? '' : record.bio,
  tags: record.tags.join(separator),
  location: record.location ?? '',
  timezone: record.timezone ?? '',
  preferredLanguage: record.preferredLanguage ?? '',
});

export function toPatch({ tags, ...texts }: Partial<ProfileTexts>): ProfilePatch {
  const named = tags?.split(',').map(tag => tag.trim());
  return { ...texts, ...(named && { tags: named.filter(Boolean) }) };
}

import type { UiLanguageCode } from '#contract/languages.ts';
import { nameLiveLanguage } from '#live/texts/broadcastLabels.ts';
import type { ProfilePatch } from '../records/profilePatch.ts';
import { isPlaceholderBio, type ProfileRecord } from '../records/profileRecord.ts';

export const profileFields = [
  'displayName',
  'statusText',
  'bio',
  'tags',
  'location',
  'timezone',
  'preferredLanguage',
] as const;
/** What people say of themselves, as the fields show it. */
export type ProfileTexts = Readonly<Record<(typeof profileFields)[number], string>>;

/** Leaves out what says the same as the stored texts; nothing if that is all. */
export function keepChanges(
  written: Partial<ProfileTexts>,
  stored: Partial<ProfileTexts>,
): Partial<ProfileTexts> | undefined {
  const fields = profileFields.filter(field => written[field] !== undefined && written[field] !== stored[field]);
  return fields.length ? Object.fromEntries(fields.map(field => [field, written[field]])) : undefined;
}

const separator = ', ';

/** The stored profile as the fields show it. */
export const toTexts = (record: ProfileRecord, locale: UiLanguageCode): ProfileTexts => ({
  displayName: record.displayName,
  statusText: isPlaceholderBio(record.statusText) ? '' : (record.statusText ?? ''),
  bio: isPlaceholderBio(record.bio) ? '' : record.bio,
  tags: record.tags.join(separator),
  location: record.location ?? '',
  timezone: record.timezone ?? '',
  // Accounts begin with a code, which nobody would write.
  preferredLanguage: nameLiveLanguage(record.preferredLanguage, locale) ?? record.preferredLanguage ?? '',
});

export function toPatch({ tags, ...texts }: Partial<ProfileTexts>): ProfilePatch {
  const named = tags?.split(',').map(tag => tag.trim());
  return { ...texts, ...(named && { tags: named.filter(Boolean) }) };
}

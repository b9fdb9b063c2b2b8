import { isOneOf } from '#contract/exchanges/reader.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { keysOf } from '#core/values/keysOf.ts';

export type ProfileViewers = 'everyone' | 'shared_communities' | 'friends';

/** The parts of a profile that can be shown or not, and their columns. */
const shownParts = {
  showOnlineStatus: 'show_online_status',
  showLocation: 'show_location',
  showTimezone: 'show_timezone',
  showActivity: 'show_activity',
  showMedia: 'show_media',
  showCommunities: 'show_communities',
  showFriends: 'show_friends',
  showFollows: 'show_follows',
  showAudio: 'show_audio',
} as const;

export type ProfilePart = keyof typeof shownParts;
const profileParts = keysOf(shownParts);

/** Who may open somebody's profile, and what it shows. */
export interface ProfilePrivacySettings extends Readonly<Record<ProfilePart, boolean>> {
  readonly visibility: ProfileViewers;
}

/** The same as it comes out for one viewer: a part is true only where this person may see it. */
export interface ProfilePrivacyProjection extends ProfilePrivacySettings {
  readonly canViewProfile: boolean;
  readonly location?: string;
  readonly timezone?: string;
}

const eachPart = <Value>(describe: (part: ProfilePart) => Value) =>
  Object.fromEntries(profileParts.map(part => [part, describe(part)])) as Record<ProfilePart, Value>;

/** What a new account begins with. */
export const defaultPrivacySettings: ProfilePrivacySettings = { visibility: 'everyone', ...eachPart(() => true) };

/** Shows nothing. It stands wherever nobody could say what may be seen. */
export const restrictedPrivacyProjection: ProfilePrivacyProjection = Object.freeze({
  visibility: 'friends',
  canViewProfile: false,
  ...eachPart(() => false),
});

const isVisibility = isOneOf<ProfileViewers>('everyone', 'shared_communities', 'friends');

/** What isn't valid in the changes stays as it was. */
export const mergePrivacySettings = (
  settings: ProfilePrivacySettings,
  changes: Partial<Record<keyof ProfilePrivacySettings, unknown>>,
): ProfilePrivacySettings => ({
  visibility: isVisibility(changes.visibility) ? changes.visibility : settings.visibility,
  ...eachPart(part => (typeof changes[part] === 'boolean' ? changes[part] : settings[part])),
});

/** Null for a row that isn't whole: half a privacy record would reveal or hide what nobody chose. */
export function parseOwnPrivacyRow(row: unknown): ProfilePrivacySettings | null {
  if (!isRecord(row) || !isVisibility(row.profile_visibility)) return null;
  const shown = eachPart(part => row[shownParts[part]]);
  return Object.values(shown).every(value => typeof value === 'boolean')
    ? { visibility: row.profile_visibility, ...(shown as Record<ProfilePart, boolean>) }
    : null;
}

/** A part that the backend says nothing about is not shown. */
export const parseProjectionRow = (row: Readonly<Record<string, unknown>>): ProfilePrivacyProjection => ({
  visibility: isVisibility(row.profile_visibility) ? row.profile_visibility : 'friends',
  canViewProfile: row.can_view_profile === true,
  ...eachPart(part => row[shownParts[part]] === true),
  ...(typeof row.location === 'string' && { location: row.location }),
  ...(typeof row.timezone === 'string' && { timezone: row.timezone }),
});

/** The arguments of the procedure that stores the settings. */
export const toPrivacyArguments = (settings: ProfilePrivacySettings): Record<string, unknown> => ({
  next_visibility: settings.visibility,
  ...Object.fromEntries(profileParts.map(part => [`next_${shownParts[part]}`, settings[part]])),
});

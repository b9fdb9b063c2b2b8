import type { NotificationSettings } from '#core/settings/settingsDocument.ts';
import { keysOf } from '#core/values/keysOf.ts';

/** What people hear about first of all, in the order of the page. */
export const categories = [
  'directMessages',
  'mentions',
  'incomingCalls',
  'friendRequests',
  'communityAnnouncements',
] as const;

type Category = (typeof categories)[number];
type Choice = Pick<NotificationSettings, Category>;

const only = (...heard: Category[]) =>
  Object.fromEntries(categories.map(category => [category, heard.includes(category)])) as unknown as Choice;

export const NOTIFICATION_PRESETS = {
  recommended: only(...categories),
  focused: only('directMessages', 'mentions', 'incomingCalls'),
  minimal: only('mentions', 'incomingCalls'),
};

export type Preset = keyof typeof NOTIFICATION_PRESETS;
export const presetNames = keysOf(NOTIFICATION_PRESETS);

/** Null for a mix of one's own. */
export const findPreset = (settings: Choice): Preset | null =>
  presetNames.find(name => categories.every(category => NOTIFICATION_PRESETS[name][category] === settings[category])) ??
  null;

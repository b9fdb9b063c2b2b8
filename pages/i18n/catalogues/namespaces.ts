/** The order in which a language's catalogues are requested. */
export const NAMESPACES = [
  'common',
  'auth',
  'navigation',
  'feed',
  'messaging',
  'community',
  'voice',
  'live',
  'events',
  'profile',
  'settings',
  'notifications',
  'errors',
  'accessibility',
  'firstLaunch',
  'legal',
  'admin',
  'zerrik',
  'monetization',
  'gifts',
] as const;

export type Namespace = (typeof NAMESPACES)[number];

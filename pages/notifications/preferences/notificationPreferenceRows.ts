import { isNavigationDestinationEnabled, type NavigationDestinationKey } from '#core/config/releaseGates.ts';

/** Each with the part of the application that has to be there for it. */
const all = [
  ['mentions'],
  ['replies'],
  ['reactions'],
  ['directMessages', 'dm'],
  ['communityAnnouncements'],
  ['friendRequests'],
  ['friendAcceptances'],
  ['friendOnline'],
  ['followedUsersLive', 'live'],
  ['followedPublishersLive', 'live'],
  ['incomingCalls'],
  ['radioLive', 'radio'],
  ['radioReminders', 'radio'],
  ['podcastReleases', 'podcasts'],
  ['eventReminders', 'events'],
] as const satisfies readonly (readonly [string, NavigationDestinationKey?])[];

/** What people can hear about in this release. */
export const NOTIFICATION_PREFERENCE_ROWS = all
  .filter(([, place]) => !place || isNavigationDestinationEnabled(place))
  .map(([category]) => category);

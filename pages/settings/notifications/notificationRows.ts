import type { NavigationDestinationKey } from '#core/config/releaseGates.ts';

/** What people can hear about, each with the part of the application that has to be there for it. */
export const notificationRows = [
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

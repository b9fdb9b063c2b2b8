/** Everything that can fill the window beside the navigation. Features bring the screens. */
export const viewNames = [
  'mentionFeed',
  'community',
  'radioCommunity',
  'podcastCommunity',
  'communityHub',
  'communityHome',
  'discovery',
  'directMessages',
  'friends',
  'profile',
  'events',
  'clips',
  'live',
  'savedMessages',
  'support',
  'businessOwner',
  'businessProfile',
  'businessProduct',
  'rootPanel',
  'demoRootPanel',
  'adminPanel',
  'notFound',
] as const;

export type ViewName = (typeof viewNames)[number];

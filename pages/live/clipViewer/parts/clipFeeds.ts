/** As the backend calls them, in the order in which they are offered. */
export const clipFeeds = ['for-you', 'following', 'communities', 'live-new'] as const;
export type ClipFeed = (typeof clipFeeds)[number];

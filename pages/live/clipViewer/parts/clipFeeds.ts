/** As the backend calls them, in the order in which they are offered. */
export const CLIP_FEEDS = ['for-you', 'following', 'communities', 'live-new'] as const;
export type ClipFeed = (typeof CLIP_FEEDS)[number];

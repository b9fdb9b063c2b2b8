import type { Feature } from '#shell/kernel/feature.ts';
import { followLink } from '#shell/navigation/followLink.ts';
import { view } from '#shell/navigation/view.ts';
import { openPublicPost } from './openPublicPost.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    /** Instead of the feed: everything that the notifications tell, a search, or one shared message. */
    mentionFeed: {
      readonly surface?: 'notifications' | 'search';
      /** What the search begins with. */
      readonly query?: string;
      readonly publicPostUrl?: string;
    };
  }
}

export const feature: Feature = {
  name: 'home',
  shows: [
    view('mentionFeed', {
      load: async () => (await import('./HomeScreen.tsx')).HomeScreen,
      route: ['/feed', 'surface', 'query'],
      address: ({ publicPostUrl }) => publicPostUrl && new URL(publicPostUrl).pathname,
      entry: { key: 'feed', order: 10, icon: 'home', section: 'primary' },
    }),
  ],
  adds: [followLink('publicPost', openPublicPost)],
};

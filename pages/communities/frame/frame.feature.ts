import type { Feature } from '#shell/kernel/feature.ts';

export const feature: Feature = {
  name: 'communityPanes',
  views: { community: async () => (await import('./CommunityPanes.tsx')).CommunityPanes },
};

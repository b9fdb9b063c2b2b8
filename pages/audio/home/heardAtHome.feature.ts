import { isReleaseFeatureEnabled } from '#core/config/releaseManifest.ts';
import { feedSources } from '#feed/items/feedEntry.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';

const isOffered = isReleaseFeatureEnabled('radio') || isReleaseFeatureEnabled('podcasts');

export const feature: Feature = {
  name: 'heardAtHome',
  adds: isOffered
    ? [add(feedSources, 10, async (...home) => (await import('./followHeard.ts')).followHeard(...home))]
    : [],
};

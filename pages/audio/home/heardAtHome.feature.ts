import { isAudioOffered } from '#core/config/isAudioOffered.ts';
import { feedSources } from '#feed/items/feedEntry.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';

export const feature: Feature = {
  name: 'heardAtHome',
  adds: isAudioOffered
    ? [add(feedSources, 10, async (...home) => (await import('./followHeard.ts')).followHeard(...home))]
    : [],
};

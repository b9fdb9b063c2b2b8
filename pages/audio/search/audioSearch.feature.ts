import { isReleaseFeatureEnabled } from '#core/config/releaseManifest.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { paletteSources } from '#shell/surfaces/paletteSources.ts';

const isOffered = isReleaseFeatureEnabled('radio') || isReleaseFeatureEnabled('podcasts');

export const feature: Feature = {
  name: 'audioSearch',
  adds: isOffered
    ? [add(paletteSources, 30, async (...search) => (await import('./searchAudio.tsx')).searchAudio(...search))]
    : [],
};

import { isReleaseFeatureEnabled } from '#core/config/releaseManifest.ts';
import { profileSections } from '#people/profile/profilePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';

const isOffered = isReleaseFeatureEnabled('radio') || isReleaseFeatureEnabled('podcasts');

export const feature: Feature = {
  name: 'profileAudio',
  adds: isOffered
    ? [add(profileSections, 30, { name: 'audio', load: async () => (await import('./ProfileAudio.tsx')).ProfileAudio })]
    : [],
};

import { isAudioOffered } from '#core/config/isAudioOffered.ts';
import { profileSections } from '#people/profile/profilePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';

export const feature: Feature = {
  name: 'profileAudio',
  adds: isAudioOffered
    ? [
        add(profileSections, 30, {
          name: 'audio',
          load: async () => (await import('./ProfileAudioActivity.tsx')).ProfileAudioActivity,
        }),
      ]
    : [],
};

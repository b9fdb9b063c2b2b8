import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { homeFirstSteps } from '../home/homeParts.ts';

export const feature: Feature = {
  name: 'firstSteps',
  adds: [
    add(homeFirstSteps, 10, {
      name: 'firstSteps',
      load: async () => (await import('./FeedOnboardingEmptyState.tsx')).FeedOnboardingEmptyState,
    }),
  ],
};

import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { homeSummary } from '../home/homeParts.ts';

export const feature: Feature = {
  name: 'homeSummary',
  adds: [
    add(homeSummary, 10, {
      name: 'summary',
      load: async () => (await import('./HomeSummaryHeader.tsx')).HomeSummaryHeader,
    }),
  ],
};

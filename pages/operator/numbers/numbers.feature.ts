import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { overviewParts } from '../center/overviewParts.ts';

export const feature: Feature = {
  name: 'operatorNumbers',
  adds: [
    add(overviewParts, 10, {
      name: 'numbers',
      isNumbers: true,
      load: async () => (await import('./OverviewNumbers.tsx')).OverviewNumbers,
    }),
  ],
};

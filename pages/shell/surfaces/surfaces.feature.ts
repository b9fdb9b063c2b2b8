import { layers } from '../frame/framePlaces.ts';
import type { Feature } from '../kernel/feature.ts';
import { add } from '../kernel/slot.ts';

export const feature: Feature = {
  name: 'surfaces',
  adds: [
    add(layers, 60, {
      name: 'commandPalette',
      load: async () => (await import('./CommandPalette.tsx')).CommandPalette,
    }),
  ],
};

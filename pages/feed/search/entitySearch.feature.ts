import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { paletteSources } from '#shell/surfaces/paletteSources.ts';

export const feature: Feature = {
  name: 'entitySearch',
  adds: [add(paletteSources, 20, async (...search) => (await import('./searchCorvela.tsx')).searchCorvela(...search))],
};

import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { productParts } from './product/productPlaces.ts';

export const feature: Feature = {
  name: 'discussion',
  adds: [
    add(productParts, 20, {
      name: 'discussion',
      load: async () => (await import('./discussion/ProductDiscussionControl.tsx')).ProductDiscussionControl,
    }),
  ],
};

import { messageContent } from '#chat/list/messageContent.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { productParts } from '../product/productPlaces.ts';

export const feature: Feature = {
  name: 'productSharing',
  adds: [
    add(messageContent, 30, {
      name: 'sharedProduct',
      load: async () => (await import('./chat/SharedProduct.tsx')).SharedProduct,
    }),
    add(productParts, 10, {
      name: 'communityShares',
      load: async () => (await import('./places/ProductCommunitySharesSection.tsx')).ProductCommunitySharesSection,
    }),
  ],
};

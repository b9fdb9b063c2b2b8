import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { type BusinessLinkTarget, buildBusinessLinkPath } from '#shell/links/businessLinkRoutes.ts';
import { followLink } from '#shell/navigation/followLink.ts';
import type { Place } from '#shell/navigation/places.ts';
import { view } from '#shell/navigation/view.ts';
import type { TalkSide } from './discussion/entry.ts';
import { openBusiness } from './opening/openBusiness.ts';
import { productSeller } from './product/productPlaces.ts';

interface BusinessPlace {
  readonly target: BusinessLinkTarget;
  /** Where the way back leads. */
  readonly returnTo?: Place;
  /** Of a product: the category of its business in which somebody came upon it. */
  readonly foundIn?: string;
  /** Of a product: somebody came upon it outside the pages of its business, so that its way back leads there. */
  readonly isFromOutside?: boolean;
  /** Of a product: what somebody wants to read below it. */
  readonly talk?: TalkSide;
}

declare module '#shell/navigation/places.ts' {
  interface Places {
    businessProfile: BusinessPlace;
    businessProduct: BusinessPlace;
  }
}

const address = ({ target }: BusinessPlace) => buildBusinessLinkPath(target);

export const feature: Feature = {
  name: 'business',
  shows: [
    view('businessProfile', {
      address,
      load: async () => (await import('./profile/BusinessProfileWorkspace.tsx')).BusinessProfileWorkspace,
    }),
    view('businessProduct', {
      address,
      isOneStep: true,
      load: async () => (await import('./product/ProductScreen.tsx')).ProductScreen,
    }),
  ],
  adds: [
    followLink('business', (shell, { target }) => openBusiness(shell, target)),
    add(productSeller, 10, {
      name: 'community',
      load: async () => (await import('./community/ProductCommunity.tsx')).ProductCommunity,
    }),
  ],
};

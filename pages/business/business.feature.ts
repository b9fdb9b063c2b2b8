import type { Feature } from '#shell/kernel/feature.ts';
import { type BusinessLinkTarget, buildBusinessLinkPath } from '#shell/links/businessLinkRoutes.ts';
import { followLink } from '#shell/navigation/followLink.ts';
import { view } from '#shell/navigation/view.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    businessOwner: object;
    businessProfile: { readonly target: BusinessLinkTarget };
    businessProduct: { readonly target: BusinessLinkTarget };
  }
}

const address = ({ target }: { target: BusinessLinkTarget }) => buildBusinessLinkPath(target);

export const feature: Feature = {
  name: 'business',
  shows: [
    view('businessOwner', { route: ['/business/dashboard'] }),
    view('businessProfile', { address }),
    view('businessProduct', {
      address,
      load: async () => (await import('./product/ProductScreen.tsx')).ProductScreen,
    }),
  ],
  adds: [
    followLink('business', ({ navigation }, { target }) =>
      navigation.open({ view: target.productSlug ? 'businessProduct' : 'businessProfile', target }),
    ),
  ],
};

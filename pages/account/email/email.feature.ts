import { isDemoDataSource } from '#core/config/dataSourceService.ts';
import { createStore } from '#core/state/store.ts';
import { banners } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';

export const feature: Feature = {
  name: 'email',
  adds: [
    add(banners, 40, {
      name: 'emailVerification',
      load: async () => (await import('./EmailVerificationBanner.tsx')).EmailVerificationBanner,
      when: createStore(!isDemoDataSource),
    }),
  ],
};

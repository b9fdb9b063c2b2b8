import { isDemoDataSource } from '#core/config/dataSourceService.ts';
import { untoldFailures, windowPlace } from '#core/loading/untoldFailures.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore } from '#core/state/store.ts';
import { banners } from '../frame/framePlaces.ts';
import type { Feature } from '../kernel/feature.ts';
import { add } from '../kernel/slot.ts';

export const feature: Feature = {
  name: 'banners',
  adds: [
    add(banners, 10, {
      name: 'demo',
      isAbovePanels: true,
      load: async () => (await import('./DemoModeControl.tsx')).DemoModeControl,
      when: createStore(isDemoDataSource),
    }),
    add(banners, 30, {
      name: 'untoldFailures',
      isAbovePanels: true,
      load: async () => (await import('./WindowFailures.tsx')).WindowFailures,
      when: deriveStore({ all: untoldFailures }, ({ all }) => all.some(({ place }) => place === windowPlace)),
    }),
  ],
};

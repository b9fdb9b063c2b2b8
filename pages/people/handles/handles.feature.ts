import { banners } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';

export const feature: Feature = {
  name: 'handles',
  adds: [add(banners, 50, { name: 'handles', load: async () => (await import('./HandleNotices.tsx')).HandleNotices })],
};

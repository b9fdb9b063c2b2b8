import { createStore } from '#core/state/store.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { add } from '#shell/kernel/slot.ts';
import { homeBand } from '../home/homeParts.ts';
import { liveShares } from './liveShares.ts';

/** Each card leads to the stream. */
const hasStreams = kept('homeHasStreams', ({ use, features }) =>
  createStore(use(liveShares) !== null && features.screenOf('live') !== undefined),
);

export const feature: Feature = {
  name: 'homeLiveNow',
  adds: [
    add(homeBand, 10, {
      name: 'liveNow',
      load: async () => (await import('./LiveNowBand.tsx')).LiveNowBand,
      when: hasStreams,
    }),
  ],
};

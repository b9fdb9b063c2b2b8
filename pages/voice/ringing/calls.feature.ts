import { deriveStore } from '#core/state/deriveStore.ts';
import { layers } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { add } from '#shell/kernel/slot.ts';
import { callPresentation } from './callPresentation.ts';

const isCalling = kept('isCalling', ({ use }) =>
  deriveStore({ calls: use(callPresentation) }, ({ calls }) => !!(calls.incoming || calls.outgoing)),
);

export const feature: Feature = {
  name: 'calls',
  adds: [
    add(layers, 80, {
      name: 'calls',
      load: async () => (await import('./IncomingCallOverlay.tsx')).IncomingCallOverlay,
      when: isCalling,
    }),
  ],
  keeps: [callPresentation],
};

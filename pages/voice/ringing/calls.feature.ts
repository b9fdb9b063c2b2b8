import { deriveStore } from '#core/state/deriveStore.ts';
import { layers } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { callPresentation } from './callPresentation.ts';

export const feature: Feature = {
  name: 'calls',
  adds: [
    add(layers, 80, {
      name: 'calls',
      load: async () => (await import('./IncomingCallOverlay.tsx')).IncomingCallOverlay,
      when: deriveStore({ calls: callPresentation }, ({ calls }) => !!(calls.incoming || calls.outgoing)),
    }),
  ],
  start: callPresentation.start,
};

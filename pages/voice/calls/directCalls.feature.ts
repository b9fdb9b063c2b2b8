import { deriveStore } from '#core/state/deriveStore.ts';
import { layers } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { callInvitations } from '../ringing/callInvitations.ts';
import { directCalls } from './directCalls.ts';

const isTalking = kept('isTalking', ({ use }) =>
  deriveStore({ calls: use(directCalls) }, ({ calls }) => calls.active !== null),
);

export const feature: Feature = {
  name: 'directCalls',
  provides: [provide(callInvitations, directCalls)],
  adds: [
    add(layers, 70, {
      name: 'callPanel',
      load: async () => (await import('./CallPanel.tsx')).CallPanel,
      when: isTalking,
    }),
  ],
};

import { deriveStore } from '#core/state/deriveStore.ts';
import { notificationCenter } from '#notifications/inbox/notificationCenter.ts';
import { layers } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { rewardCelebration } from '#shell/navigation/navigationServices.ts';
import { rewardCelebrations } from './rewardCelebrations.ts';

export const feature: Feature = {
  name: 'rewards',
  provides: [provide(rewardCelebration, rewardCelebrations)],
  adds: [
    add(layers, 50, {
      name: 'reward',
      load: async () => (await import('./RewardCelebration.tsx')).RewardCelebration,
      when: deriveStore({ state: rewardCelebrations }, ({ state }) => state.grant !== null),
    }),
  ],
  start: shell => rewardCelebrations.start(shell, shell.use(notificationCenter)),
};

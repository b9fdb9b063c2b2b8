import { deriveStore } from '#core/state/deriveStore.ts';
import { layers } from '../frame/framePlaces.ts';
import type { Feature } from '../kernel/feature.ts';
import { provide } from '../kernel/service.ts';
import { add } from '../kernel/slot.ts';
import { rewardCelebration } from '../navigation/navigationServices.ts';
import { notificationCenter } from '../notifications/notificationCenter.ts';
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
  start: ({ use }, userId) => rewardCelebrations.start(userId, use(notificationCenter)),
};

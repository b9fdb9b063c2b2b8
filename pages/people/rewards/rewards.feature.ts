import { isWebRuntime } from '#core/backend/pageRuntime.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { layers } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { rewardCelebration } from '../records/rewardCelebration.ts';
import { rewardCelebrations } from './rewardCelebrations.ts';
import { readRewardLink } from './rewardLink.ts';

const isCelebrating = kept('isCelebrating', ({ use }) =>
  deriveStore({ state: use(rewardCelebrations) }, ({ state }) => state.grant !== null),
);

export const feature: Feature = {
  name: 'rewards',
  keeps: [rewardCelebrations],
  provides: [provide(rewardCelebration, rewardCelebrations)],
  adds: [
    add(layers, 50, {
      name: 'reward',
      load: async () => (await import('./RewardCelebration.tsx')).RewardCelebration,
      when: isCelebrating,
    }),
  ],
  start({ use }) {
    const link = isWebRuntime() ? readRewardLink() : null;
    if (link) use(rewardCelebrations).celebrate(link.grantId, link.action);
    return undefined;
  },
};

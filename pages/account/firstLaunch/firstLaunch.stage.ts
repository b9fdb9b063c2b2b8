import type { Stage } from '#shell/kernel/stage.ts';
import { firstLaunchCheck } from './firstLaunchCheck.ts';

export const stage: Stage = {
  name: 'firstLaunch',
  order: 10,
  standing: firstLaunchCheck.standing,
  async load() {
    const { FirstLaunchGate, preloadCurrentStep } = await import('./FirstLaunchGate.tsx');
    await preloadCurrentStep();
    return FirstLaunchGate;
  },
};

import type { Stage } from '#shell/kernel/stage.ts';
import { onboardingCheck } from './onboardingCheck.ts';

export const stage: Stage = {
  name: 'onboarding',
  order: 40,
  waiting: 'status.preparingWorkspace',
  standing: onboardingCheck.standing,
  follow: onboardingCheck.follow,
  load: async () => (await import('./OnboardingGate.tsx')).OnboardingGate,
};

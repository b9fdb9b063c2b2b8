import { service } from '#shell/kernel/service.ts';

/** Provided by the rewards: celebrates one, or lets people share it. Answers false when there is nothing to celebrate. */
export const rewardCelebration = service<{ celebrate(grantId: string, action?: 'view' | 'share'): boolean }>(
  'rewardCelebration',
  { celebrate: () => false },
);

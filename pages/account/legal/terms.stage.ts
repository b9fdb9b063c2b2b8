import type { Stage } from '#shell/kernel/stage.ts';
import { termsCheck } from './termsCheck.ts';

export const stage: Stage = {
  name: 'terms',
  order: 30,
  waiting: 'status.checkingPolicy',
  standing: termsCheck.standing,
  follow: termsCheck.follow,
  load: async () => (await import('./TermsGate.tsx')).TermsGate,
};

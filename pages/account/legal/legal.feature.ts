import type { Feature } from '#shell/kernel/feature.ts';
import { termsCheck } from './termsCheck.ts';

export const feature: Feature = {
  name: 'legal',
  stages: [
    {
      name: 'terms',
      order: 30,
      standing: termsCheck.standing,
      follow: termsCheck.follow,
      load: async () => (await import('./TermsGate.tsx')).TermsGate,
    },
  ],
};

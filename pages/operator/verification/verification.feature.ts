import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { admitReaders } from '../center/admitReaders.ts';
import { operatorDesks } from '../center/operatorDesks.ts';

const key = 'verification';
const load = async () => (await import('./verificationQueue.ts')).verificationQueue;

export const feature: Feature = {
  name: 'verificationReview',
  adds: [
    add(operatorDesks, 70, {
      namespace: 'profiles',
      key,
      group: 'moderation',
      icon: 'verified',
      label: locale => createTranslator('operations', locale)('desk.verification'),
      admit: admitReaders(async () => (await load()).list(), key),
      readWaiting: async () => (await load()).readWaiting(),
      load: async () => (await import('./VerificationDesk.tsx')).VerificationDesk,
      loadSend: async () => (await import('./verificationQueue.ts')).sendVerificationDecision,
      doubtWords: {
        doubt: 'doubt.profiles',
        unclear: 'unclear.profiles',
        again: 'again.business',
      },
    }),
  ],
};

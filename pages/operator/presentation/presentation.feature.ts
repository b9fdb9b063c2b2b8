import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { admitReaders } from '../center/admitReaders.ts';
import { operatorDesks } from '../center/operatorDesks.ts';

const key = 'businessProfilePresentations';
const load = async () => (await import('./waitingPresentations.ts')).waitingPresentations;

export const feature: Feature = {
  name: 'presentationReview',
  adds: [
    add(operatorDesks, 16, {
      namespace: 'profiles',
      key,
      group: 'business',
      icon: 'sparkle',
      label: locale => createTranslator('operations', locale)('desk.showcases'),
      admit: admitReaders(async () => (await load()).look(), key),
      readWaiting: async () => (await load()).read(),
      load: async () => (await import('./ProfilePresentationReviewScreen.tsx')).ProfilePresentationReviewScreen,
      loadSend: async () => (await import('./presentationReviewService.ts')).sendPresentationDecision,
      doubtWords: {
        doubt: 'doubt.profiles',
        unclear: 'unclear.profiles',
        again: 'again.business',
      },
    }),
  ],
};

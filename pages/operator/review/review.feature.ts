import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { operatorDesks } from '../center/operatorDesks.ts';

export const feature: Feature = {
  name: 'productReview',
  adds: [
    add(operatorDesks, 10, {
      namespace: 'business',
      key: 'businessProducts',
      group: 'business',
      icon: 'package',
      label: locale => createTranslator('productReview', locale)('desk.label'),
      admit: async () => (await import('./productMediaReviewService.ts')).productMediaReviewService.getEntry(),
      readWaiting: async () => (await import('./readWaitingProducts.ts')).readWaitingProducts(),
      load: async () => (await import('./BusinessProductsReviewWorkspace.tsx')).BusinessProductsReviewWorkspace,
      loadSend: async () => (await import('./sendReviewDecision.ts')).sendReviewDecision,
      doubtWords: {
        unclear: 'unclear.business',
        unclearElsewhere: 'unclear.businessBefore',
        again: 'again.business',
      },
    }),
  ],
};

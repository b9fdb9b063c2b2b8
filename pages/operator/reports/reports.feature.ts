import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { admitReaders } from '../center/admitReaders.ts';
import { operatorDesks } from '../center/operatorDesks.ts';

const key = 'businessProductReportReviews';
const load = async () => {
  const { createProductReportReviewService } = await import('./productReportReviewService.ts');
  const { serviceBackend } = await import('#core/backend/serviceBackend.ts');
  return { ...(await import('./readWaitingCases.ts')), cases: createProductReportReviewService(serviceBackend) };
};

export const feature: Feature = {
  name: 'productReportReview',
  adds: [
    add(operatorDesks, 30, {
      namespace: 'productReportReview',
      key,
      group: 'moderation',
      icon: 'flag',
      label: locale => createTranslator('reportDesks', locale)('desk.productReports'),
      admit: admitReaders(async () => {
        const { lookAtCases, cases } = await load();
        return lookAtCases(cases);
      }, key),
      async readWaiting() {
        const { readWaitingCases, cases } = await load();
        return readWaitingCases(cases, ({ reason }) => reason);
      },
      load: async () => (await import('./ProductReportReviewScreen.tsx')).ProductReportReviewScreen,
      loadSend: async () => (await import('./productReportReviewService.ts')).sendProductDecision,
      doubtWords: {
        doubt: 'doubt.productReportReview',
        unclear: 'unclear.productReportReview',
        again: 'again.productReportReview',
      },
    }),
    add(operatorDesks, 35, {
      namespace: 'reports',
      key: 'businessProductReports',
      group: 'moderation',
      icon: 'eye',
      label: locale => createTranslator('reportDesks', locale)('desk.reportQueue'),
      admit: admitReaders(async () => {
        const { lookAtCases } = await load();
        const { productReportsReadService } = await import('./productReportsReadService.ts');
        return lookAtCases({ getQueue: productReportsReadService.listCases });
      }, 'businessProductReports'),
      load: async () => (await import('./ProductReportsScreen.tsx')).ProductReportsScreen,
    }),
  ],
};

import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { admitReaders } from '../center/admitReaders.ts';
import { operatorDesks } from '../center/operatorDesks.ts';

const key = 'businessProductReportReviews';
const load = async () => ({
  ...(await import('./productReportReviews.ts')),
  ...(await import('./readWaitingCases.ts')),
});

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
        const { lookAtCases, productReportReviews } = await load();
        return lookAtCases(productReportReviews);
      }, key),
      async readWaiting() {
        const { readWaitingCases, productReportReviews } = await load();
        return readWaitingCases(productReportReviews, ({ reason }) => reason);
      },
      load: async () => (await import('./ProductReportDesk.tsx')).ProductReportDesk,
      loadSend: async () => (await import('./productReportReviews.ts')).sendProductDecision,
    }),
    add(operatorDesks, 35, {
      namespace: 'reports',
      key: 'businessProductReports',
      group: 'moderation',
      icon: 'eye',
      label: locale => createTranslator('reportDesks', locale)('desk.reportQueue'),
      admit: admitReaders(async () => {
        const { lookAtCases } = await load();
        const { reportReads } = await import('./reportReads.ts');
        return lookAtCases({ list: reportReads.listProducts });
      }, 'businessProductReports'),
      load: async () => (await import('./ReportQueueDesk.tsx')).ReportQueueDesk,
    }),
  ],
};

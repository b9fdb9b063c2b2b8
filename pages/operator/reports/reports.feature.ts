import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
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
      async admit() {
        const { admitToCases, productReportReviews } = await load();
        return admitToCases(productReportReviews, key);
      },
      async readWaiting() {
        const { readWaitingCases, productReportReviews } = await load();
        return readWaitingCases(productReportReviews, ({ reason }) => reason);
      },
      load: async () => (await import('./ProductReportDesk.tsx')).ProductReportDesk,
    }),
    add(operatorDesks, 35, {
      namespace: 'reports',
      key: 'businessProductReports',
      group: 'moderation',
      icon: 'eye',
      label: locale => createTranslator('reportDesks', locale)('desk.reportQueue'),
      async admit() {
        const { admitToCases } = await load();
        const { reportReads } = await import('./reportReads.ts');
        return admitToCases({ list: reportReads.listProducts }, 'businessProductReports');
      },
      load: async () => (await import('./ReportQueueDesk.tsx')).ReportQueueDesk,
    }),
  ],
};

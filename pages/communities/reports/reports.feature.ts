import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { auditedKinds } from '../audit/auditedKinds.ts';
import { reportDialog } from '../menus/menuServices.ts';

export const feature: Feature = {
  name: 'reports',
  provides: [provide(reportDialog, async () => (await import('./ReportModal.tsx')).ReportModal)],
  adds: [
    add(auditedKinds, 5, {
      targetTypes: ['report'],
      words: async () => (await import('./DecidedReport.tsx')).DecidedReport,
    }),
  ],
};

import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { reportDialog } from '../menus/menuServices.ts';

export const feature: Feature = {
  name: 'reports',
  provides: [provide(reportDialog, async () => (await import('./ReportDialog.tsx')).ReportDialog)],
};

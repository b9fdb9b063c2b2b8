import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { operatorDesks } from '../center/operatorDesks.ts';

export const feature: Feature = {
  name: 'operatorPlanning',
  adds: [
    add(operatorDesks, 80, {
      namespace: 'programs',
      key: 'planning',
      group: 'programs',
      icon: 'calendarDots',
      label: locale => createTranslator('operations', locale)('planning'),
      admit: async () => (await import('../programs/admitToPrograms.ts')).admitToPrograms(),
      load: async () => (await import('./PlanningDesk.tsx')).PlanningDesk,
    }),
  ],
};

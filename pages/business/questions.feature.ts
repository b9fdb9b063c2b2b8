import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { ownerSections } from './owner/ownerSections.ts';
import { answeringRoles } from './questions/answeringRoles.ts';

export const feature: Feature = {
  name: 'questions',
  adds: [
    add(ownerSections, 25, {
      key: 'questions',
      icon: 'messageCircle',
      roles: answeringRoles,
      label: locale => createTranslator('questions', locale)('title'),
      load: async () => (await import('./questions/QuestionInboxSection.tsx')).QuestionInboxSection,
    }),
  ],
};

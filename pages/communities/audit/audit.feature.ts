import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { managementSections } from '../management/managementSection.ts';

export const feature: Feature = {
  name: 'audit log',
  adds: [
    add(managementSections, 20, {
      id: 'audit-log',
      group: 'safety',
      icon: 'clock',
      title: locale => createTranslator('common', locale)('communityAdmin.auditLog'),
      description: locale => createTranslator('community', locale)('audit.scope'),
      permission: 'viewAuditLog',
      adminOnly: true,
      load: async () => (await import('./log/CommunityAuditLogViewer.tsx')).CommunityAuditLogViewer,
    }),
  ],
};

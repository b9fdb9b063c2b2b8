/*
 * Registers four operator desks and two parts of the overview with the shell. All four desks share
 * one admission check, which asks the backend once for what the person may open. Components are
 * imported inside `load`, so their code is fetched only when a desk or part is needed.
 */
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { type OperatorDesk, operatorDesks } from '../center/operatorDesks.ts';
import { overviewParts } from '../center/overviewParts.ts';
import { admitToCore } from './admitToCore.ts';

/**
 * Each key also has to exist as a `desk.` message in the operations texts, because the label is
 * built from it.
 */
type CoreKey = 'rolesPermissions' | 'featureFlags' | 'auditLogs' | 'reportsExports';

/**
 * Namespace and key together make the id by which other code names a desk: the overview parts ask
 * for "core/featureFlags" and "core/auditLogs". Renaming a key here means changing it there too.
 */
const desk = (key: CoreKey, { icon, load }: Pick<OperatorDesk, 'icon' | 'load'>): OperatorDesk => ({
  namespace: 'core',
  key,
  group: 'controls',
  icon,
  admit: admitToCore,
  load,
  // Takes the locale on each call, so the label follows the language of whoever asks.
  label: locale => createTranslator('operations', locale)(`desk.${key}`),
});

export const feature: Feature = {
  name: 'operatorCore',
  adds: [
    add(
      operatorDesks,
      10,
      desk('rolesPermissions', {
        icon: 'lock',
        load: async () => (await import('./CoreOperationsWorkspace.tsx')).RolesDesk,
      }),
    ),
    add(
      operatorDesks,
      20,
      desk('featureFlags', {
        icon: 'settings',
        load: async () => (await import('./ProductionGatesView.tsx')).ProductionGatesView,
      }),
    ),
    add(
      operatorDesks,
      30,
      desk('auditLogs', { icon: 'eye', load: async () => (await import('./CoreOperationsWorkspace.tsx')).AuditDesk }),
    ),
    add(
      operatorDesks,
      40,
      desk('reportsExports', {
        icon: 'paperclip',
        load: async () => (await import('./CoreOperationsWorkspace.tsx')).ExportsDesk,
      }),
    ),
    add(overviewParts, 20, {
      name: 'gates',
      load: async () => (await import('./overview/GatesOverview.tsx')).GatesOverview,
    }),
    add(overviewParts, 30, {
      name: 'audit',
      load: async () => (await import('./overview/LatestEvents.tsx')).LatestEvents,
    }),
  ],
};

import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { operatorDesks } from '../center/operatorDesks.ts';
import { admitToCore } from '../core/admitToCore.ts';

export const feature: Feature = {
  name: 'supportDesk',
  adds: [
    add(operatorDesks, 20, {
      namespace: 'core',
      key: 'support',
      group: 'moderation',
      icon: 'support',
      label: locale => createTranslator('support', locale)('desk.label'),
      admit: admitToCore,
      readWaiting: async () => (await import('./readWaitingRequests.ts')).readWaitingRequests(),
      load: async () => (await import('./SupportDesk.tsx')).SupportDesk,
      loadSend: async () => (await import('./sendTicketChange.ts')).sendTicketChange,
    }),
  ],
};

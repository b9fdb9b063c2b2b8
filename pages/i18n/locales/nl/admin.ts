import type { Translation } from '../../catalogues/catalogue.ts';
import type { admin as english } from '../en/admin.ts';

export const admin = {
  'panel.checkingAccess': 'Toegang controleren…',
  'panel.name': 'Beheerpaneel',
  'panel.open': 'Beheerpaneel openen',
  'panel.openTitle': 'Beheercentrum openen',
  'panel.operationsCenter': 'Beheercentrum',
  'verificationQueue.decisionReason': 'Reden van je besluit, niet openbaar (minstens 10 tekens)',
  'verificationQueue.empty': 'Er wachten geen aanvragen.',
  'verificationQueue.loadFailed': 'De verificatieaanvragen konden niet worden geladen.',
  'verificationQueue.loading': 'Aanvragen laden…',
  'verificationQueue.noReason': 'Geen reden gegeven',
  'verificationQueue.private': 'Alleen beoordelaars zien deze aanvragen.',
  'verificationQueue.reject': 'Aanvraag afwijzen',
  'verificationQueue.restricted': 'Je hebt geen toegang tot verificatieaanvragen.',
  'verificationQueue.saved': 'Besluit opgeslagen',
  'verificationQueue.saveFailed': 'Je besluit kon niet worden opgeslagen.',
  'verificationQueue.title': 'Verificatieaanvragen',
} satisfies Translation<typeof english>;

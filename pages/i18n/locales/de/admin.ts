import type { Translation } from '../../catalogues/catalogue.ts';
import type { admin as english } from '../en/admin.ts';

export const admin = {
  'panel.checkingAccess': 'Zugriff wird geprüft…',
  'panel.name': 'Adminbereich',
  'panel.open': 'Adminbereich öffnen',
  'panel.openTitle': 'Betriebszentrale öffnen',
  'panel.operationsCenter': 'Betriebszentrale',
  'verificationQueue.decisionReason': 'Interne Begründung (mindestens 10 Zeichen)',
  'verificationQueue.empty': 'Gerade wartet keine Anfrage.',
  'verificationQueue.loadFailed': 'Die Anfragen konnten nicht geladen werden.',
  'verificationQueue.loading': 'Anfragen werden geladen…',
  'verificationQueue.noReason': 'Kein Grund angegeben',
  'verificationQueue.private': 'Nur das Prüfteam sieht diese Anfragen.',
  'verificationQueue.reject': 'Anfrage ablehnen',
  'verificationQueue.restricted': 'Du hast keinen Zugriff auf Verifizierungsanfragen.',
  'verificationQueue.saved': 'Entscheidung gespeichert',
  'verificationQueue.saveFailed': 'Die Entscheidung konnte nicht gespeichert werden.',
  'verificationQueue.title': 'Verifizierungsanfragen',
} satisfies Translation<typeof english>;

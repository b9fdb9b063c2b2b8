import type { Translation } from '../../catalogues/catalogue.ts';
import type { account as english } from '../en/account.ts';

export const account = {
  'linking.AUTH_IDENTITY_ALREADY_LINKED': 'Dieses Konto ist bereits mit einem Corvela-Konto verknüpft.',
  'linking.AUTH_LINKING_DISABLED': 'Kontoverknüpfungen sind derzeit deaktiviert. Versuche es später erneut.',
  'linking.AUTH_NETWORK_ERROR': 'Prüfe deine Verbindung und versuche es erneut.',
  'linking.AUTH_RATE_LIMITED': 'Zu viele Versuche. Warte kurz und versuche es erneut.',
  'linking.AUTH_SESSION_FAILED': 'Deine Sitzung ist abgelaufen. Melde dich erneut an.',
  'linking.connecting': 'Schließe die Verknüpfung im Browser ab.',
  'linking.disconnected': 'Die Kontoverknüpfung wurde aufgehoben.',
  'linking.failure': 'Die Kontoverknüpfung konnte nicht gestartet werden. Versuche es erneut.',
  'linking.unavailable': 'Derzeit nicht verfügbar',
  'phone.optional':
    'Empfohlen für die Sicherheit deines Kontos. Du kannst das überspringen und später in den Einstellungen nachholen.',
  'phone.optionalSettings': 'Empfohlen für die Sicherheit deines Kontos. Dieser Schritt ist freiwillig.',
  'phone.title': 'Telefonbestätigung',
  'phone.unavailable': 'Die Telefonbestätigung ist zurzeit nicht verfügbar.',
  'quickLock.body': 'Du bleibst angemeldet. Deine Nachrichten sind verborgen, bis du entsperrst.',
  'quickLock.eyebrow': 'Schnellsperre',
  'quickLock.password': 'Passwort deines Kontos',
  'quickLock.title': 'Corvela ist gesperrt',
  'quickLock.unlock': 'Entsperren',
  'quickLock.wrongPassword': 'Dieses Passwort stimmt nicht.',
} satisfies Translation<typeof english>;

import type { Translation } from '../../catalogues/catalogue.ts';
import type { errors as english } from '../en/errors.ts';

export const errors = {
  'attachment.blockedBody': 'Dieser Anhang kann nicht sicher angezeigt werden.',
  'attachment.blockedTitle': 'Anhang nicht verfügbar',
  'attachment.pendingBody': 'Das Bild wird noch geprüft, bevor du es sehen kannst.',
  'attachment.pendingTitle': 'Anhang wird geprüft',
  'attachment.retry': 'Noch einmal prüfen',
  'attachment.retryFailed': 'Der Anhang konnte nicht geprüft werden. Versuch es gleich noch einmal.',
  'attachment.retrying': 'Wird geprüft…',
  'recovery.continue': 'Normal weitermachen',
  'recovery.crashBody':
    'Corvela ist beim letzten Mal abgestürzt. Du bist weiterhin angemeldet. Exportierte Protokolle enthalten keine vertraulichen Daten.',
  'recovery.detected': 'Erkannt',
  'recovery.exportLogs': 'Protokolle exportieren',
  'recovery.footnote':
    'Passwörter, Tokens, Cookies, Anmeldedaten und andere Geheimnisse werden vor dem Export unkenntlich gemacht.',
  'recovery.kicker': 'Wiederherstellung',
  'recovery.logId': 'Protokoll-ID',
  'recovery.resetSettings': 'Lokale Einstellungen zurücksetzen',
  'recovery.safeMode': 'Abgesicherter Modus',
  'recovery.title': 'Corvela läuft nach einem Problem wieder',
  'recovery.type': 'Art',
  'recovery.uncleanBody':
    'Corvela wurde beim letzten Mal wohl nicht richtig beendet. Mach normal weiter oder starte ohne optionale Dienste.',
  'startup.body':
    'Deine Nachrichten und Einstellungen sind sicher. Starte neu oder lass optionale Dienste erst einmal aus.',
  'startup.clearRecovery': 'Wiederherstellungsbericht löschen',
  'startup.copyDetails': 'Supportdetails kopieren',
  'startup.copyDetailsHint': 'Kopiert eine kurze Zusammenfassung für den Support, ohne vertrauliche Daten.',
  'startup.copyFailed': 'Die Supportdetails konnten nicht kopiert werden. Exportiere stattdessen die Protokolle.',
  'startup.detailsCopied': 'Supportdetails kopiert',
  'startup.developerDiagnostics': 'Entwicklerdiagnose (nur lokale Entwicklung)',
  'startup.exportFailed': 'Die Protokolle konnten nicht exportiert werden. Kopiere stattdessen die Supportdetails.',
  'startup.exportLogs': 'Protokolle exportieren',
  'startup.exportLogsHint': 'Speichert bereinigte Protokolle als Datei auf diesem Gerät.',
  'startup.guidanceBody':
    'Starte zuerst neu. Wenn das nicht hilft, öffne den abgesicherten Modus oder schick unserem Team die Supportdetails.',
  'startup.guidanceTitle': 'Das kannst du tun',
  'startup.kicker': 'Start',
  'startup.logsExported': 'Protokolle exportiert',
  'startup.recordSaved': 'Ein bereinigter Wiederherstellungsbericht wurde auf diesem Gerät gespeichert.',
  'startup.recoveryCleared': 'Wiederherstellungsbericht gelöscht',
  'startup.restart': 'Corvela neu starten',
  'startup.safeMode': 'Abgesichert starten',
  'startup.safeModeHint': 'Startet Corvela ohne optionale Dienste.',
  'startup.title': 'Corvela konnte nicht starten',
} satisfies Translation<typeof english>;

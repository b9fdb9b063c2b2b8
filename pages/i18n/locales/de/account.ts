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
  'phone.recommended': 'Empfohlen für die Sicherheit deines Kontos. Dieser Schritt ist freiwillig.',
  'phone.recommendedLater':
    'Empfohlen für die Sicherheit deines Kontos. Du kannst das überspringen und später in den Einstellungen nachholen.',
  'phone.title': 'Telefonbestätigung',
  'phone.unavailable': 'Die Telefonbestätigung ist zurzeit nicht verfügbar.',
  'quickLock.body': 'Du bleibst angemeldet. Deine Nachrichten sind verborgen, bis du entsperrst.',
  'quickLock.eyebrow': 'Schnellsperre',
  'quickLock.noPassword': 'Kein Passwort? Melde dich ab und dann wie gewohnt wieder an.',
  'quickLock.password': 'Passwort deines Kontos',
  'quickLock.title': 'Corvela ist gesperrt',
  'quickLock.unlock': 'Entsperren',
  'quickLock.wrongPassword': 'Dieses Passwort stimmt nicht.',
  'refusal.EXPORT_EXPIRED': 'Diese Kopie gilt nicht mehr. Fordere eine neue an.',
  'refusal.EXPORT_FAILED': 'Corvela konnte die Kopie deiner Daten nicht erstellen.',
  'refusal.OWNED_COMMUNITIES': 'Gib zuerst die Communitys ab, die dir gehören.',
  'sessions.confirmOthers': 'Alle anderen Sitzungen dieses Kontos beenden?',
  'sessions.current': 'Diese Sitzung',
  'sessions.desktop': 'Desktop-App',
  'sessions.empty': 'Es gibt keine offenen Sitzungen.',
  'sessions.end': 'Abmelden',
  'sessions.ended': 'Die Sitzung ist beendet.',
  'sessions.endedLater':
    'Alle anderen sind abgemeldet. Wo Corvela noch offen ist, kann es eine Weile dauern, bis man das sieht.',
  'sessions.endFailed': 'Die Sitzung ließ sich nicht beenden. Lade die Liste neu und versuch es noch mal.',
  'sessions.endOthers': 'Alle anderen abmelden',
  'sessions.intro': 'Sieh nach, auf welchen Geräten du angemeldet bist.',
  'sessions.lastUsed': 'Zuletzt genutzt',
  'sessions.loadFailed': 'Die Sitzungen ließen sich nicht laden. Versuch es noch mal.',
  'sessions.loading': 'Sitzungen werden geladen…',
  'sessions.password': 'Aktuelles Passwort',
  'sessions.passwordIntro':
    'Gib dein Passwort noch einmal ein, um mit diesem sicherheitsrelevanten Schritt fortzufahren.',
  'sessions.passwordUnavailable': 'Die Prüfung geht gerade nicht. Versuche es gleich noch einmal.',
  'sessions.retry': 'Noch einmal',
  'sessions.signedOut': 'Melde dich an, um deine Sitzungen zu sehen.',
  'sessions.title': 'Offene Sitzungen',
  'sessions.unknownBrowser': 'Unbekannter Browser',
  'sessions.unknownDevice': 'Unbekanntes Gerät',
  'sessions.web': 'Web',
  'sessions.wrongPassword': 'Das Passwort stimmt nicht. Du kannst es noch einmal versuchen.',
  'support.account.body':
    'Du weißt dein Passwort nicht mehr? Mit „{{link}}“ auf der Anmeldeseite wählst du ein neues. Kommt der Link nicht in ein paar Minuten, sieh im Spam-Ordner nach.\nIst die Bestätigungsmail nicht angekommen, kannst du bei der Registrierung eine neue anfordern. Nur der neueste Link gilt.\nKommst du nicht mehr an deine Authenticator-App, schreib uns von der E-Mail-Adresse deines Kontos. Schick nie deine Codes mit.',
  'support.account.title': 'Konto und Anmeldung',
  'support.age-policy.body':
    'Wie alt du sein musst, hängt von deinem Land ab. In der Türkei können sich nur Erwachsene registrieren.\nEine offizielle Altersprüfung gibt es noch nicht. Schick niemandem deinen Ausweis, auch nicht, wenn jemand angeblich für uns schreibt.\nHat dein Alter dich zu Unrecht ausgeschlossen, kannst du das prüfen lassen.',
  'support.age-policy.title': 'Altersgrenze',
  'support.closeAria': 'Informationen zur Hilfe schließen',
  'support.contact': 'Schreib uns',
  'support.content-appeals.body':
    'Kannst du die App nicht nutzen, melde schädliche Inhalte per E-Mail, mit Link und kurzer Beschreibung.\nHältst du eine Entscheidung über dich für falsch, schreib uns, von wann sie ist und was daran nicht stimmt. Jemand anders als beim ersten Mal prüft sie.\nGeht es um Urheber-, Marken- oder Persönlichkeitsrechte, schick einen Nachweis mit, dass das Recht bei dir liegt.',
  'support.content-appeals.title': 'Inhalte melden, Einspruch und Rechte',
  'support.contentAria': 'Informationen zur Hilfe',
  'support.email-preferences.body':
    'Den Newsletter bestellst du mit dem Link unter jeder E-Mail oder in den Einstellungen ab.\nE-Mails zur Sicherheit und zu deinem Konto kommen weiter, solange es das Konto gibt.',
  'support.email-preferences.title': 'Newsletter und E-Mails',
  'support.howTo':
    'Schreib „Corvela“ und die Art deiner Anfrage in den Betreff. Sag kurz, was passiert ist, auf welchem Gerät und ungefähr wann. Geht es um ein Konto, schreib von der E-Mail-Adresse dieses Kontos.',
  'support.intro':
    'Du musst nicht angemeldet sein, um Hilfe zu bekommen, nach deinen Daten zu fragen oder Inhalte zu melden.',
  'support.privacy.body':
    'Anfragen zu deinen Daten nach dem KVKK schickst du an {{email}}. Wir antworten spätestens nach 30 Tagen.\nDein Konto löschst du in den Einstellungen, wenn du angemeldet bist. Geht das nicht, schreib uns von der E-Mail-Adresse des Kontos.',
  'support.privacy.title': 'Persönliche Daten und Löschen des Kontos',
  'support.security.body':
    'Glaubst du, dass jemand anders in deinem Konto war? Ändere gleich dein Passwort, beende in den Einstellungen die anderen Sitzungen und sag uns Bescheid.\nHast du eine Sicherheitslücke gefunden, schick die Einzelheiten nur an {{email}} und behalte sie für dich, bis wir sie geschlossen haben.',
  'support.security.title': 'Sicheres Konto und Sicherheitslücken',
  'support.social-sign-in.body':
    'Diese Knöpfe öffnen die Anmeldung in deinem Browser. Danach fragt er, ob er zu Corvela zurück darf. Erlaub es, und du bist angemeldet.\nGehört das Konto schon zu einem anderen Corvela-Konto, melde dich erst dort an und sieh in den Einstellungen unter „Verbundene Konten“ nach.',
  'support.social-sign-in.title': 'Anmelden mit Steam, Google und Apple',
  'support.support-scope.body':
    'Wir helfen bei Konto, Zahlung, Sicherheit und Problemen mit der App. Zu den Regeln einer Community schreib ihren Admins, zu allem anderen an {{email}}.\nCorvela ist kein Notdienst. Ist jemand in Gefahr, ruf die 112 an.',
  'support.support-scope.title': 'Wobei wir helfen',
  'support.title': 'Corvela-Hilfe',
  'support.warning':
    'Wenn du dieses Fenster öffnest, wird nichts gesendet. Schick nie ein Passwort, einen Einmalcode, einen Wiederherstellungsschlüssel oder Zahlungsdaten, und Ausweise nur, wenn es wirklich nötig ist.',
  'support.website': 'Website des Unternehmens: {{website}}',
} satisfies Translation<typeof english>;

import type { Translation } from '../../../catalogues/catalogue.ts';
import type { help as english } from '../../en/late/help.ts';

export const help = {
  actions: 'Hilfe bekommen',
  connected: 'Verbunden',
  'contact.answer': 'Wir antworten per E-Mail.',
  'contact.copied': 'Bericht kopiert. Du kannst ihn senden, sobald du wieder verbunden bist.',
  'contact.copy': 'Bericht kopieren',
  'contact.description': 'Beschreibung',
  'contact.failed': 'Der Bericht konnte nicht erstellt werden. Versuch es noch einmal.',
  'contact.hint': 'Diagnosedaten entstehen nur, wenn du sie selbst speicherst.',
  'contact.received': 'Deine Anfrage ist angekommen.',
  'contact.required': 'Gib einen Betreff und eine kurze Beschreibung ein.',
  'contact.sending': 'Wird gesendet…',
  'contact.subject': 'Betreff',
  'contact.submit': 'Sicher senden',
  'contact.title': 'Schreib uns',
  'diagnostics.canceled': 'Nichts gespeichert.',
  'diagnostics.export': 'Bereinigte Diagnose speichern',
  'diagnostics.exported': 'Diagnose gespeichert.',
  'diagnostics.exporting': 'Wird gespeichert…',
  'diagnostics.failed': 'Die Diagnose konnte nicht gespeichert werden.',
  'diagnostics.hint': 'Die JSON-Datei enthält keine Zugangsdaten und keine privaten Nachrichten.',
  'diagnostics.title': 'Diagnose',
  'legal.acceptableUse': 'Zulässige Nutzung',
  'legal.guidelines': 'Community-Regeln',
  'legal.privacy': 'Datenschutz',
  'legal.terms': 'Bedingungen',
  'legal.title': 'Rechtliche Dokumente',
  noMatch: 'Kein Hilfethema passt zu dieser Suche.',
  offline: 'Hilfe ohne Verbindung',
  offlineHint: 'Auch ohne Verbindung kannst du die Hilfe lesen, einen Bericht kopieren und die Diagnose speichern.',
  resetSearch: 'Leere die Suche, um alle Themen zu sehen.',
  search: 'Hilfe durchsuchen',
  'topic.communities.steps':
    'Unter „Entdecken“ findest du Communitys, die allen offenstehen. Manche lassen dich sofort hinein, andere fragen erst.\nJemand hat dich eingeladen? Klick auf den Link, oder wähle unter „Communitys“ „Ich habe eine Einladung“ und füge ihn dort ein. Geht er nicht mehr, bitte um einen neuen.\nDu kannst lesen, aber nicht schreiben? Dann siehst du dich nur um: Tritt erst bei. In manchen Kanälen schreiben nur die, die sich um die Community kümmern.\nEs ist deine eigene Community? Das Menü neben ihrem Namen führt zu allem, was du ändern kannst.',
  'topic.communities.summary': 'Finde eine, komm hinein und rede mit.',
  'topic.communities.title': 'Communitys',
  'topic.communities.words':
    'Community, Gruppe, Server, Kanal, beitreten, Einladungslink, Einladung, verlassen, Mitglieder, Rollen, Moderator, entdecken',
  'topic.direct-messages.steps':
    'Enter sendet deine Nachricht, Umschalt + Enter beginnt eine neue Zeile.\nWer nicht mit dir befreundet ist, bekommt deine erste Nachricht vielleicht als Anfrage. Sobald sie angenommen ist, könnt ihr weiterschreiben.\nDu kannst jemandem nicht schreiben? Vielleicht nimmt die Person nur Nachrichten von Freunden an. Eine Freundschaftsanfrage kann helfen.\nJemand belästigt dich? Öffne oben in eurem Chat das Menü: Dort kannst du die Person stummschalten, blockieren oder melden. Sie erfährt davon nichts.\nWer dir schreiben darf, bestimmst du in den Einstellungen zur Privatsphäre.',
  'topic.direct-messages.summary': 'Schreib, und wähle, wer dir schreibt.',
  'topic.direct-messages.title': 'Direktnachrichten',
  'topic.direct-messages.words':
    'DM, Chat, schreiben, senden, Anfrage, blockieren, stummschalten, melden, Fremde, Spam, Belästigung, privat',
  'topic.export-diagnostics.steps':
    'Wähle auf dieser Seite „Bereinigte Diagnose speichern“ und wohin die Datei soll.\nSchau hinein: Es ist einfacher Text. Passwörter, Schlüssel und private Nachrichten sind nicht dabei.\nSchreib uns zuerst und schick die Datei, wenn wir danach fragen. Füg nie Passwörter, Codes oder private Nachrichten hinzu.',
  'topic.export-diagnostics.summary': 'Eine Datei, die uns zeigt, was schiefgeht.',
  'topic.export-diagnostics.title': 'Diagnose speichern',
  'topic.export-diagnostics.words': 'Protokoll, Log, Datei, JSON, technische Angaben',
  'topic.feed.steps':
    '„Start“ zeigt Erwähnungen, Antworten und Beiträge aus deinen Communitys. Unter „Gefolgt“ bleiben nur die Leute, denen du folgst.\nNoch nichts da? Tritt einer Community bei oder folge jemandem, dann erscheinen hier Beiträge.\nZu viel auf einmal? „Filter“ zeigt nur, was ungelesen, gespeichert oder von heute ist.\nDas Lesezeichen an einem Beitrag hebt ihn für später auf. Du findest ihn unter „Lesezeichen“ wieder.\nIn seinem Kanal öffnet sich ein Beitrag nur, solange du diesen Kanal lesen darfst.',
  'topic.feed.summary': 'Sieh, was neu ist, und behalte, was zählt.',
  'topic.feed.title': 'Feed',
  'topic.feed.words': 'Start, Beitrag, Erwähnung, folgen, Lesezeichen, gespeichert, Filter, leer, Neuigkeiten',
  'topic.getting-started.steps':
    'Links sind deine Orte: „Start“ zeigt, was es Neues gibt, „Nachrichten“ ist für dich und deine Freunde, und in „Communitys“ triffst du Gruppen.\nDu suchst jemanden? Öffne „Freunde“ und tippe den Namen ein.\nDie Suche ganz oben findet Leute, Communitys, Kanäle und Hilfe, egal wo du gerade bist.\nDein Name, dein Passwort, die Sprache und das Aussehen stehen in den Einstellungen. Das Zahnrad unten links öffnet sie.',
  'topic.getting-started.summary': 'Finde dich zurecht und finde deine Freunde.',
  'topic.getting-started.title': 'Erste Schritte',
  'topic.getting-started.words':
    'anfangen, neu hier, Freunde finden, Konto, Profil, Passwort, E-Mail, Sprache, Einstellungen, Dunkelmodus',
  'topic.install-update.steps':
    'Öffne die Einstellungen für Updates. Sie zeigen deine Version und suchen nach einer neueren.\nGibt es eine, lade sie dort herunter und starte neu, um sie zu installieren. Was du geschrieben und noch nicht gesendet hast, bleibt.\nCorvela kann sich nicht selbst aktualisieren? Hol dir die neueste Version von {{website}} und installiere sie über die alte.\nWindows fragt, ob du der Datei vertraust? Stimm nur zu, wenn sie von {{website}} kommt.',
  'topic.install-update.summary': 'Sicher zur neuesten Version.',
  'topic.install-update.title': 'Installation und Updates',
  'topic.install-update.words':
    'Update, neue Version, herunterladen, Download, Installer, Setup, Windows, neu installieren',
  'topic.report-problem.steps':
    'Schreib, was du getan hast, was du erwartet hast und was stattdessen passiert ist. Lass Passwörter und private Nachrichten weg.\nSolange du verbunden bist, erreicht uns deine Anfrage sofort. Diese Seite sagt dir, ob sie angekommen ist, und wir antworten per E-Mail.\nKeine Verbindung? Kopiere deinen Bericht. Niemand hat ihn, bis du ihn sendest.\nDas Senden klappt nicht? Schreib an {{email}}. Lies die Diagnose durch, bevor du sie anhängst.',
  'topic.report-problem.summary': 'Sag uns, was passiert ist, und wir helfen.',
  'topic.report-problem.title': 'Problem melden',
  'topic.report-problem.words':
    'Support, Kontakt, Fehler, Bug, Rückmeldung, Beschwerde, E-Mail, jemandem schreiben, Mensch',
  'topic.troubleshooting.steps':
    'Keine Verbindung? Das steht dann oben im Fenster. Deine Nachrichten warten und gehen von selbst hinaus.\nEtwas hängt? Beende Corvela und starte es neu. Wenn Schließen das Fenster nur versteckt, beende es über das Symbol neben der Uhr.\nKeine Benachrichtigungen? Sieh nach, ob „Nicht stören“ aus ist und ob dein System Corvela Benachrichtigungen erlaubt.\nImmer noch nicht besser? Starte in den erweiterten Einstellungen im abgesicherten Modus neu. Corvela läuft dann nur mit dem Nötigsten.\nWenn nichts hilft, schreib uns, was du getan und was du gesehen hast.',
  'topic.troubleshooting.summary': 'Wenn etwas hängt oder nicht ankommt.',
  'topic.troubleshooting.title': 'Probleme lösen',
  'topic.troubleshooting.words':
    'Absturz, eingefroren, langsam, kaputt, offline, keine Verbindung, Internet, keine Benachrichtigungen, lädt nicht, Neustart, abgesicherter Modus, Hochladen',
  'topic.voice-screen-share.steps':
    'Niemand hört dich? Schau im Raum auf dein Mikrofon: Ist es durchgestrichen, ist es aus.\nEs ist an, und trotzdem hört dich niemand? Teste es in den Einstellungen für Ton. Bewegt sich der Balken nicht, wähle ein anderes Mikrofon oder erlaube es Corvela in den Einstellungen deines Systems.\nDu hörst niemanden? Sieh nach, ob der Kopfhörer im Raum durchgestrichen ist, und spiel in den Einstellungen für Ton den Testton ab.\nUm deinen Bildschirm zu zeigen, geh zuerst in den Raum. Teile lieber ein einzelnes Fenster als den ganzen Bildschirm, damit niemand deine Nachrichten oder Passwörter sieht.\nDu teilst, bis du es beendest oder gehst. Andere könnten aufnehmen, was sie sehen und hören.',
  'topic.voice-screen-share.summary': 'Niemand hört dich, oder du niemanden.',
  'topic.voice-screen-share.title': 'Ton und Bildschirm teilen',
  'topic.voice-screen-share.words':
    'Mikro, Mikrofon, Headset, Lautsprecher, Ton, Kamera, Anruf, Echo, stumm, hört mich nicht, schwarzer Bildschirm, Bildschirmfreigabe',
  topics: 'Hilfethemen',
} satisfies Translation<typeof english>;

/*
 * Carries the Italian text of the help page: its search, the contact form, the diagnostics export,
 * the legal links and the help topics themselves. Each topic is spread over four flat keys that
 * share a topic ID and end in steps, summary, title and words. Nothing is assembled here; the
 * strings hold line breaks and double-brace tokens for the code that displays them. The object is
 * checked against the English one through Translation, and both imports are type-only. A topic ID
 * such as direct-messages is therefore part of the key and stays in English.
 */
import type { Translation } from '../../../catalogues/catalogue.ts';
import type { help as english } from '../../en/late/help.ts';

/**
 * In a steps text, \n separates one step from the next: export-diagnostics has two breaks and so
 * three steps, and a lost \n would run two steps together. Names in «» quote labels on screen;
 * «Esporta diagnostica ripulita» has to match diagnostics.export below, so change both together.
 * words lists comma-separated lower-case terms, including everyday ones missing from the title,
 * such as "dm" or "spam". {{website}} occurs twice in install-update and {{email}} once in
 * report-problem. Apostrophes are the curly ’, since a straight one would end the single-quoted
 * string.
 */
export const help = {
  actions: 'Ricevere aiuto',
  connected: 'Connessione attiva',
  'contact.answer': 'Rispondiamo via email.',
  'contact.copied': 'Segnalazione copiata. Puoi inviarla quando torna la connessione.',
  'contact.copy': 'Copia segnalazione offline',
  'contact.description': 'Descrizione',
  'contact.failed': 'Non è stato possibile preparare la segnalazione. Riprova.',
  'contact.hint': 'La diagnostica viene preparata solo se la esporti tu.',
  'contact.received': 'Abbiamo ricevuto la tua richiesta.',
  'contact.required': 'Scrivi un oggetto e una breve descrizione.',
  'contact.sending': 'Invio…',
  'contact.subject': 'Oggetto',
  'contact.submit': 'Invia in sicurezza',
  'contact.title': 'Scrivici',
  'diagnostics.canceled': 'Esportazione annullata.',
  'diagnostics.export': 'Esporta diagnostica ripulita',
  'diagnostics.exported': 'Diagnostica esportata.',
  'diagnostics.exporting': 'Esportazione…',
  'diagnostics.failed': 'Non è stato possibile esportare la diagnostica.',
  'diagnostics.hint': 'Il file JSON non contiene credenziali né messaggi privati.',
  'diagnostics.title': 'Diagnostica',
  'legal.acceptableUse': 'Uso accettabile',
  'legal.guidelines': 'Regole della community',
  'legal.privacy': 'Privacy',
  'legal.terms': 'Termini',
  'legal.title': 'Documenti legali',
  noMatch: 'Nessun argomento corrisponde a questa ricerca.',
  offline: 'Aiuto offline',
  offlineHint: 'Anche offline puoi leggere l’aiuto, copiare una segnalazione ed esportare la diagnostica.',
  resetSearch: 'Cancella la ricerca per vedere tutti gli argomenti.',
  search: 'Cerca nell’aiuto',
  'topic.communities.steps':
    'In «Scopri» trovi le community aperte a tutti. Alcune ti fanno entrare subito, altre prima chiedono.\nHai ricevuto un invito? Premi il link, oppure scegli «Ho un invito» in «Community» e incollalo lì. Se non funziona più, chiedine uno nuovo.\nPuoi leggere ma non scrivere? Allora stai solo dando un’occhiata: prima entra. In alcuni canali scrive solo chi gestisce la community.\nLa community è tua? Il menu accanto al nome porta a tutto ciò che puoi cambiare.',
  'topic.communities.summary': 'Trovane una, entra e partecipa.',
  'topic.communities.title': 'Community',
  'topic.communities.words':
    'gruppo, server, canale, entrare, link di invito, invito, uscire, membri, ruoli, moderatore, scoprire',
  'topic.direct-messages.steps':
    'Invio manda il messaggio, Maiusc + Invio va a capo.\nChi non è tra i tuoi amici può ricevere il tuo primo messaggio come richiesta. Potrai continuare quando l’accetta.\nNon riesci a scrivere a qualcuno? Forse accetta messaggi solo dagli amici. Una richiesta di amicizia può aiutare.\nQualcuno ti dà fastidio? Apri il menu in alto nella chat: lì puoi silenziare, bloccare o segnalare quella persona. Non lo saprà.\nChi può scriverti lo scegli tu, nelle impostazioni della privacy.',
  'topic.direct-messages.summary': 'Scrivi, e scegli chi può scriverti.',
  'topic.direct-messages.title': 'Messaggi diretti',
  'topic.direct-messages.words':
    'dm, chat, scrivere, inviare, richiesta, bloccare, silenziare, segnalare, sconosciuto, spam, molestie, privato',
  'topic.export-diagnostics.steps':
    'Scegli «Esporta diagnostica ripulita» in questa pagina e dove salvare il file.\nDagli un’occhiata: è testo semplice. Password, chiavi e messaggi privati non ci sono.\nPrima scrivici, e invia il file quando te lo chiediamo. Non aggiungere mai password, codici o messaggi privati.',
  'topic.export-diagnostics.summary': 'Un file che ci mostra che cosa non va.',
  'topic.export-diagnostics.title': 'Esportare la diagnostica',
  'topic.export-diagnostics.words': 'registro, log, file, json, salvare, dettagli tecnici',
  'topic.feed.steps':
    '«Home» mostra menzioni, risposte e post delle tue community. In «Chi segui» restano solo le persone che segui.\nNon c’è ancora niente? Entra in una community o segui qualcuno, e i post compariranno qui.\nTroppo tutto insieme? «Filtra» mostra solo ciò che è da leggere, salvato o di oggi.\nIl segnalibro di un post lo salva per dopo. Lo ritrovi in «Salvati».\nUn post si apre nel suo canale solo finché puoi leggere quel canale.',
  'topic.feed.summary': 'Guarda le novità e tieni ciò che conta.',
  'topic.feed.title': 'Feed',
  'topic.feed.words': 'home, post, menzione, seguire, segnalibro, salvato, filtro, vuoto, novità',
  'topic.getting-started.steps':
    'A sinistra ci sono i tuoi luoghi: «Home» mostra le novità, «Messaggi» è per te e i tuoi amici, in «Community» incontri i gruppi.\nCerchi qualcuno? Apri «Amici» e scrivi il nome.\nLa ricerca in alto trova persone, community, canali e aiuto, ovunque tu sia.\nIl tuo nome, la password, la lingua e l’aspetto sono nelle impostazioni. Le apre l’ingranaggio in basso a sinistra.',
  'topic.getting-started.summary': 'Orientati, e ritrova i tuoi amici.',
  'topic.getting-started.title': 'Primi passi',
  'topic.getting-started.words':
    'iniziare, appena iscritto, trovare amici, account, profilo, password, email, lingua, impostazioni, modalità scura',
  'topic.install-update.steps':
    'Apri le impostazioni degli aggiornamenti. Mostrano la tua versione e ne cercano una più nuova.\nSe c’è, scaricala lì e riavvia per installarla. Quello che hai scritto e non ancora inviato resta.\nCorvela non può aggiornarsi da sola? Scarica l’ultima versione da {{website}} e installala sopra quella vecchia.\nWindows chiede se ti fidi del file? Accetta solo se arriva da {{website}}.',
  'topic.install-update.summary': 'L’ultima versione, in sicurezza.',
  'topic.install-update.title': 'Installare e aggiornare',
  'topic.install-update.words': 'aggiornamento, nuova versione, scaricare, installer, windows, reinstallare',
  'topic.report-problem.steps':
    'Scrivi che cosa hai fatto, che cosa ti aspettavi e che cosa è successo invece. Lascia fuori password e messaggi privati.\nCon la connessione attiva la richiesta ci arriva subito. Questa pagina ti dice se è arrivata, e rispondiamo via email.\nManca la connessione? Copia la segnalazione. Nessuno ce l’ha finché non la invii.\nL’invio non funziona? Scrivi a {{email}}. Rileggi la diagnostica prima di allegarla.',
  'topic.report-problem.summary': 'Raccontaci che cosa è successo: ti aiutiamo.',
  'topic.report-problem.title': 'Segnalare un problema',
  'topic.report-problem.words': 'assistenza, contatto, errore, bug, suggerimento, reclamo, email, scrivervi, persona',
  'topic.troubleshooting.steps':
    'Manca la connessione? Lo dice la parte alta della finestra. I tuoi messaggi aspettano e partono da soli.\nQualcosa si blocca? Esci da Corvela e riaprila. Se chiudendo la finestra si nasconde soltanto, esci dall’icona nell’area di notifica.\nNiente notifiche? Controlla che «Non disturbare» sia spento e che il sistema permetta le notifiche di Corvela.\nAncora niente? Riavvia in modalità provvisoria dalle impostazioni avanzate. Corvela funziona allora solo con l’essenziale.\nSe niente aiuta, scrivici che cosa hai fatto e che cosa hai visto.',
  'topic.troubleshooting.summary': 'Quando qualcosa si blocca o non arriva.',
  'topic.troubleshooting.title': 'Risolvere problemi',
  'topic.troubleshooting.words':
    'crash, bloccato, lento, rotto, offline, nessuna connessione, internet, niente notifiche, non carica, riavviare, modalità provvisoria',
  'topic.voice-screen-share.steps':
    'Nessuno ti sente? Guarda il tuo microfono nella stanza: se è barrato, è spento.\nÈ acceso e ancora non ti sentono? Provalo nelle impostazioni della voce. Se la barra non si muove, scegli un altro microfono o consentilo a Corvela nelle impostazioni del sistema.\nNon senti nessuno? Controlla che le cuffie nella stanza non siano barrate e ascolta il suono di prova nelle impostazioni della voce.\nPer mostrare lo schermo, entra prima nella stanza. Condividi una sola finestra invece di tutto lo schermo, così nessuno vede i tuoi messaggi o le tue password.\nCondividi finché non smetti o esci. Gli altri potrebbero registrare ciò che vedono e sentono.',
  'topic.voice-screen-share.summary': 'Nessuno ti sente, o non senti nessuno.',
  'topic.voice-screen-share.title': 'Voce e schermo condiviso',
  'topic.voice-screen-share.words':
    'microfono, cuffie, altoparlante, suono, audio, webcam, videocamera, chiamata, eco, muto, non mi sentono, schermo nero',
  topics: 'Argomenti di aiuto',
} satisfies Translation<typeof english>;

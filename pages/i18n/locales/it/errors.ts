/*
 * Contains the Italian texts shown when something goes wrong, in three groups: attachments under
 * control, recovery after a bad exit, and a start that failed. The groups are told apart only by
 * key prefix, since the object is flat. Its shape is checked against the English object, which is
 * imported for its type alone.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { errors as english } from '../en/errors.ts';

/**
 * crashBody states that an error closed the window, while uncleanBody says only that the last exit
 * may have gone badly ("Forse"), so the two are not interchangeable. startup.copyFailed sends the
 * reader to the log export and startup.exportFailed sends them back to copying the details, which
 * leaves a second route when one fails. Several texts say that private data is left out of logs
 * and details; they are fixed strings, so they need rewording if the exported content changes.
 * Keys such as startup.copyFailed also exist in builtIn/startup.ts, and editing one object does
 * not alter the other.
 */
export const errors = {
  'attachment.blockedBody': 'Non è sicuro mostrare questo allegato.',
  'attachment.blockedTitle': 'Allegato non disponibile',
  'attachment.pendingBody': 'Stiamo controllando questa immagine prima di mostrarla.',
  'attachment.pendingTitle': 'Controllo dell’allegato in corso',
  'attachment.retry': 'Ripeti il controllo',
  'attachment.retryFailed': 'Non riusciamo a controllare l’allegato. Riprova tra un momento.',
  'attachment.retrying': 'Controllo…',
  'recovery.continue': 'Continua normalmente',
  'recovery.crashBody':
    'La finestra si era chiusa per un errore. La tua sessione è intatta. Se esporti i log, i dati riservati restano nascosti.',
  'recovery.detected': 'Rilevato',
  'recovery.exportLogs': 'Esporta log',
  'recovery.footnote':
    'Password, token, cookie, intestazioni di accesso e altri segreti vengono rimossi prima dell’esportazione.',
  'recovery.kicker': 'Ripristino',
  'recovery.logId': 'ID del log',
  'recovery.resetSettings': 'Ripristina impostazioni locali',
  'recovery.safeMode': 'Modalità provvisoria',
  'recovery.title': 'Corvela si è ripresa da un problema',
  'recovery.type': 'Tipo',
  'recovery.uncleanBody':
    'Forse l’ultima volta Corvela non si è chiusa bene. Continua normalmente o avviala con i servizi facoltativi in pausa.',
  'startup.body': 'Messaggi e impostazioni sono al sicuro. Riavvia, oppure avvia con i servizi facoltativi in pausa.',
  'startup.clearRecovery': 'Elimina i dati di ripristino',
  'startup.copyDetails': 'Copia dettagli per l’assistenza',
  'startup.copyDetailsHint': 'Copia un breve riassunto per l’assistenza, senza dati riservati.',
  'startup.copyFailed': 'Non è stato possibile copiare i dettagli. Prova a esportare i log.',
  'startup.detailsCopied': 'Dettagli copiati',
  'startup.developerDiagnostics': 'Diagnostica per sviluppatori (solo sviluppo locale)',
  'startup.exportFailed': 'Non è stato possibile esportare i log. Copia invece i dettagli per l’assistenza.',
  'startup.exportLogs': 'Esporta log',
  'startup.exportLogsHint': 'Salva i log in un file su questo dispositivo, senza dati riservati.',
  'startup.guidanceBody':
    'Prima riavvia. Se non basta, apri la modalità provvisoria o manda i dettagli alla nostra assistenza.',
  'startup.guidanceTitle': 'Cosa puoi fare',
  'startup.kicker': 'Avvio',
  'startup.logsExported': 'Log esportati',
  'startup.recordSaved': 'I dati di ripristino sono salvati su questo dispositivo, senza informazioni riservate.',
  'startup.recoveryCleared': 'Dati di ripristino eliminati',
  'startup.restart': 'Riavvia Corvela',
  'startup.safeMode': 'Avvia in modalità provvisoria',
  'startup.safeModeHint': 'Avvia Corvela con i servizi facoltativi in pausa.',
  'startup.title': 'Corvela non si è avviata',
} satisfies Translation<typeof english>;

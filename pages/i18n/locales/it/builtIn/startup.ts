/*
 * Holds the Italian texts for a failed start: the reasons, the report ID, retrying and the way to
 * support. Both imports are type-only, so this module loads no English text at run time; they
 * serve the check at the end of the object.
 */
import type { Translation } from '../../../catalogues/catalogue.ts';
import type { startup as english } from '../../en/builtIn/startup.ts';

/**
 * supportBefore, supportLink and supportAfter form one sentence, joined in that order without
 * added spaces: "all’" + "assistenza" + ". Il rapporto" gives "all’assistenza. Il rapporto". A
 * space after the apostrophe or before the full stop would show on screen.
 */
export const startup = {
  'startup.copyFailed': 'Support details could not be copied. Try exporting the logs instead.',
  'startup.copyRecord': 'Copia rapporto',
  'startup.detailsCopied': 'Support details copied',
  'startup.failureBody':
    'Qualcosa è andato storto durante la connessione. I tuoi dati sono al sicuro, non è stato eliminato nulla.',
  'startup.failureTitle': 'Non è stato possibile aprire Corvela',
  'startup.reason.local': 'Dati locali illeggibili',
  'startup.reason.timeout': 'La connessione ha impiegato troppo tempo',
  'startup.reason.unknown': 'Errore sconosciuto',
  'startup.reason.version': 'Versioni incompatibili',
  'startup.reasonLabel': 'MOTIVO',
  'startup.recordCopied': 'Rapporto copiato',
  'startup.recordLabel': 'ID DEL RAPPORTO',
  'startup.retry': 'Riprova',
  'startup.retryAgain': 'Ancora niente: prova la modalità provvisoria',
  'startup.safeModeShort': 'Modalità provvisoria',
  'startup.supportAfter': '. Il rapporto non contiene password, token o messaggi privati.',
  'startup.supportBefore': 'Se il problema continua, invia l’ID del rapporto all’',
  'startup.supportLink': 'assistenza',
} satisfies Translation<typeof english>;

/*
 * Offers the Italian texts for captions, translation and dubbed audio during a live session,
 * including the consent wording. It is a flat object of strings, checked against the English
 * version by type only.
 */
import type { Translation } from '../../../catalogues/catalogue.ts';
import type { liveCaptions as english } from '../../en/late/liveCaptions.ts';

/**
 * agree and dubAgree are separate consents: the first covers the processing described in notice,
 * the second translation and dubbing with the speaker's voice model. Both are limited to the
 * current session, and stop says that stopping also withdraws consent, so these texts must change
 * together. With language "Deutsch", audioDubbed reads "Deutsch · doppiaggio IA".
 */
export const liveCaptions = {
  agree: 'Autorizzo questo trattamento per questa diretta.',
  ai: 'Sottotitoli IA · possono contenere errori',
  audio: 'Audio della diretta',
  audioDubbed: '{{language}} · doppiaggio IA',
  audioOriginal: 'Audio originale',
  dubAgree:
    'Autorizzo che le mie parole vengano tradotte e doppiate con il mio modello vocale verificato durante questa diretta. Posso revocare il consenso interrompendo.',
  enable: 'Consenti i sottotitoli per questa diretta',
  language: 'Lingua parlata',
  notice:
    'Il tuo microfono e l’audio condiviso saranno elaborati da OpenAI per creare sottotitoli e traduzioni. È incluso solo l’audio della tua diretta. Corvela non salva né audio né sottotitoli.',
  off: 'Attiva la traduzione in diretta in Impostazioni → Lingua e regione.',
  original: 'Mostra originale',
  start: 'Avvia i sottotitoli',
  stillRunning: 'I sottotitoli sono ancora attivi. Finiscono appena torna la connessione.',
  stop: 'Ferma i sottotitoli e revoca il consenso',
  title: 'Traduzione in diretta',
  translated: 'Mostra traduzione',
  unavailable: 'La traduzione in diretta non è disponibile al momento.',
  wait: 'In attesa dei sottotitoli in diretta…',
} satisfies Translation<typeof english>;

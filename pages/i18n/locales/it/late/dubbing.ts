/*
 * Provides the Italian texts for setting up a voice model for dubbing, from the consent notice
 * through the read-aloud check, recording and training to removal.
 */
import type { Translation } from '../../../catalogues/catalogue.ts';
import type { dubbing as english } from '../../en/late/dubbing.ts';

/**
 * about carries the conditions the user reads: own voice only, samples sent to an outside service,
 * at least 30 minutes, and separate consent for each live session. The 30 is typed into the
 * sentence, so a changed minimum needs an edit here. language is an open phrase that a language
 * name completes.
 */
export const dubbing = {
  about:
    'Registra solo la tua voce. Corvela invia i campioni a ElevenLabs per verificare che sia tua e addestrare il modello. Servono almeno 30 minuti. Per ogni diretta ti viene chiesto un consenso a parte.',
  begin: 'Inizia',
  challenge: 'Ottieni il testo di verifica',
  failed: 'Il passaggio non è riuscito. Controlla l’accesso al microfono o riprova.',
  language: 'La tua voce parla',
  notOpen: 'Il doppiaggio non è ancora disponibile per te.',
  read: 'Leggi ad alta voce, con la tua voce, il testo nell’immagine.',
  ready: 'La tua voce è pronta per il doppiaggio.',
  record: 'Registra',
  refresh: 'Controlla lo stato',
  remove: 'Rimuovi la mia voce',
  removeAsk: 'Rimuovere il tuo modello vocale e i campioni?',
  send: 'Invia la registrazione',
  stop: 'Interrompi la registrazione',
  title: 'Configura la tua voce per il doppiaggio',
  train: 'Addestra la voce',
} satisfies Translation<typeof english>;

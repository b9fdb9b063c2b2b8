/*
 * Gives the Italian texts for the list where a company reads product questions and answers them
 * publicly. They cover filtering by state, writing an answer, confirming it and failures. The
 * English object serves only as the type to check against.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { questions as english } from '../en/questions.ts';

/**
 * Counts follow a colon, so "Tutte le risposte: 1" and "Tutte le risposte: 5" are both correct
 * without plural forms. The confirm texts warn that the answer appears in the company's name, and
 * confirm.keep leads back to editing instead of publishing. older concerns an earlier version of
 * the product, variant one particular variant.
 */
export const questions = {
  answer: 'La risposta della tua azienda',
  answers: 'Tutte le risposte: {{count}}',
  businessAnswers: 'Risposte dell’azienda: {{count}}',
  'confirm.body': 'Questa risposta apparirà sotto la domanda a nome della tua azienda.',
  'confirm.keep': 'Continua a modificare',
  'confirm.title': 'Pubblicare questa risposta?',
  'confirm.verb': 'Pubblica la risposta',
  empty: 'Non ci sono domande in questa lista.',
  filter: 'Mostra',
  help: 'La tua risposta è pubblicata pubblicamente a nome dell’azienda.',
  'inboxRefusal.INVALID_RESPONSE': 'Impossibile caricare le informazioni. Puoi riprovare.',
  'inboxRefusal.PERMISSION_DENIED':
    'Non è stato possibile verificare il tuo permesso di rispondere per questa attività.',
  list: 'Domande ricevute',
  next: 'Altre domande',
  older: 'Domanda su una versione precedente del prodotto',
  open: 'Rispondi',
  pageCount: 'Domande in questa pagina',
  placeholder: 'Scrivi una risposta chiara basata sulle informazioni del prodotto…',
  product: 'Apri il prodotto',
  publish: 'Pubblica la risposta dell’azienda',
  recorded: 'La tua risposta è pubblicata.',
  'state.all': 'Tutte le domande',
  'state.answered': 'Risposta dell’azienda',
  'state.unanswered': 'In attesa dell’azienda',
  title: 'Domande sui prodotti',
  variant: 'Domanda su una variante precisa del prodotto',
} satisfies Translation<typeof english>;

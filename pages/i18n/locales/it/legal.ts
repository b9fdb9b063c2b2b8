/*
 * Holds the Italian texts for two gates: the age requirement and the acceptance of new terms. The
 * age texts cover checking, official verification, regional rules and refusal; the terms texts
 * cover a first acceptance, a newer version and a check that could not be completed. The object
 * only words these states and decides none of them. Its keys are checked by type against the
 * English object.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { legal as english } from '../en/legal.ts';

/**
 * The age texts for pending, failed and unavailable checks say that access is not granted or age
 * not yet verified, and a translation must not soften that. age.minimum has its limits typed in: a
 * 14-year-old is refused, and a 16-year-old stays shut out until the safeguards are ready.
 * regionPolicyUnavailable means that the region has no active rules, while regionReviewRequired
 * means that the account's region is still unchecked. terms.first is for someone who never
 * accepted, terms.body for someone whose earlier acceptance does not cover {{version}}. The
 * unchecked texts blame the connection, not a missing consent.
 */
export const legal = {
  'age.checking': 'Controllo dei requisiti di età…',
  'age.failed': 'Non riusciamo a controllare i requisiti. L’accesso non è stato concesso; puoi riprovare.',
  'age.featureRequired':
    'Questa funzione richiede la verifica dell’età. In Türkiye usa un attestato di età di e-Devlet.',
  'age.minimum':
    'Chi ha meno di 15 anni non può attivare un account né accedere al servizio. Dichiarare la propria età o accettare i termini non vale come prova dell’età. L’accesso tra i 15 e i 17 anni resta chiuso finché non saranno pronte le tutele richieste e la verifica autorizzata.',
  'age.openFailed':
    'Non riusciamo ad aprire la finestra della verifica ufficiale. Controlla che i popup siano consentiti e riprova.',
  'age.pending':
    'La verifica ufficiale è aperta in un’altra finestra. Aggiorna quando il server riceve il risultato: aprire la finestra non basta a verificare l’età.',
  'age.refresh': 'Aggiorna stato',
  'age.regionPolicyUnavailable':
    'Per questa regione non ci sono regole di accesso attive. Scrivi all’assistenza; cambiare il Paese nel profilo non dà accesso.',
  'age.regionReviewRequired':
    'Il server non ha ancora controllato la regione di accesso del tuo account. Non è un risultato della verifica dell’età. Scrivi all’assistenza per chiedere il controllo della regione.',
  'age.required': 'Prima di continuare, verifica la tua fascia d’età tramite il canale ufficiale.',
  'age.restricted':
    'I requisiti di età non permettono l’accesso. Se pensi che il risultato sia sbagliato, puoi chiedere gratis la revisione di una persona, in turco.',
  'age.signIn': 'Accedi per vedere che cosa vale per te.',
  'age.start': 'Avvia verifica ufficiale',
  'age.starting': 'Avvio…',
  'age.support': 'Contesta una decisione sull’età / assistenza',
  'age.title': 'Requisiti di età',
  'age.unavailable':
    'La verifica ufficiale dell’età per ora non è disponibile. Questa schermata non verifica la tua età e non dà accesso.',
  'age.uploadFailed': 'Non è stato possibile verificare il token. Controlla il token ufficiale e riprova.',
  'age.uploadToken': 'Carica il tuo token di verifica dell’età di e-Devlet',
  'age.verified': 'Il server ha confermato una prova valida della fascia d’età.',
  'terms.accept': 'Accetta e continua',
  'terms.accepting': 'Salvataggio…',
  'terms.body':
    'Quello che hai accettato prima non vale per la versione {{version}}. Leggi le bozze legali della beta prima di continuare.',
  'terms.checking': 'Verifica…',
  'terms.consent': 'Accetto i termini di servizio attuali e ho letto l’informativa sulla privacy.',
  'terms.eyebrow': 'Nuovi termini',
  'terms.first': 'Non hai ancora accettato i termini. Leggi la versione {{version}} prima di continuare.',
  'terms.label': 'Nuovi termini di Corvela',
  'terms.note':
    'Questi documenti sono bozze in revisione legale. Vengono registrati la versione e l’orario del server.',
  'terms.retry': 'Riprova',
  'terms.signOut': 'Esci',
  'terms.title': 'Leggi i nuovi termini di Corvela',
  'terms.uncheckedBody': 'Riprova quando torna la connessione, poi continua da dove eri.',
  'terms.uncheckedEyebrow': 'Nessuna connessione',
  'terms.uncheckedTitle': 'Non siamo riusciti a verificare il tuo consenso',
} satisfies Translation<typeof english>;

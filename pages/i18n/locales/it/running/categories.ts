/*
 * Supplies the Italian texts with which a company arranges its products in categories. They follow
 * a draft that is edited, submitted, reviewed and then published as a separate step, and a second
 * path in which AI suggests categories to add to that draft. Failure texts are grouped by prefix,
 * so one code can read differently for loading, saving, publishing or requesting suggestions. The
 * object holds strings only and is checked by type against the English one. Because it is flat,
 * 'review.status' can be a label while 'review.status.approved' is a key of its own.
 */
import type { Translation } from '../../../catalogues/catalogue.ts';
import type { categories as english } from '../../en/running/categories.ts';

/**
 * Where a result is unconfirmed, as with NETWORK under categoryRefusal, the text asks to repeat
 * the same action before starting another, since the first may have taken effect; VERSION_CONFLICT
 * instead asks to choose again or refresh. PERMISSION_DENIED and BUSINESS_VERIFICATION_REQUIRED
 * share one text within each prefix that has both, so the reader is not told which applied. The 6
 * in capacity and the 25 in history.latest are typed in, whereas places takes tokens: count 2 and
 * most 6 give "2 / 6 posti per prodotti". Approval alone changes nothing public, and publishing an
 * empty version withdraws the earlier categories.
 */
export const categories = {
  add: 'Crea categoria',
  'archive.body': 'I suoi prodotti escono da questa bozza. La tua pagina resta com’è finché non pubblichi di nuovo.',
  'archive.confirm': 'Aggiungi l’archiviazione alla bozza',
  'archive.title': 'Preparare questa categoria per l’archiviazione?',
  'archive.verb': 'Archivia',
  capacity:
    'I prodotti distinti della bozza e i collegamenti del profilo mantenuti occupano insieme al massimo 6 posti.',
  'categoryRead.BUSINESS_VERIFICATION_REQUIRED': 'Le categorie di questa azienda al momento non sono disponibili.',
  'categoryRead.INVALID_RESPONSE': 'L’azione non è riuscita. La tua bozza resta; controllala e riprova.',
  'categoryRead.PERMISSION_DENIED': 'Le categorie di questa azienda al momento non sono disponibili.',
  'categoryRefusal.BUSINESS_VERIFICATION_REQUIRED': 'Le categorie di questa azienda al momento non sono disponibili.',
  'categoryRefusal.CATEGORY_CAPACITY_EXCEEDED': 'In questa categoria non c’è più posto.',
  'categoryRefusal.CATEGORY_SLOT_OCCUPIED':
    'Questa categoria o il suo posto è cambiato. Sceglila di nuovo nell’elenco attuale.',
  'categoryRefusal.INVALID_RESPONSE':
    'Il salvataggio non è stato confermato. Riprova questa stessa modifica prima di iniziarne un’altra.',
  'categoryRefusal.NETWORK':
    'Il salvataggio non è stato confermato. Riprova questa stessa modifica prima di iniziarne un’altra.',
  'categoryRefusal.PERMISSION_DENIED': 'Le categorie di questa azienda al momento non sono disponibili.',
  'categoryRefusal.SUGGESTIONS_REFUSED':
    'Impossibile aggiungere i suggerimenti. Controlla le categorie e i posti liberi.',
  'categoryRefusal.VALIDATION_ERROR': 'Controlla il nome e il nome breve della categoria.',
  'categoryRefusal.VERSION_CONFLICT':
    'Questa categoria o il suo posto è cambiato. Sceglila di nuovo nell’elenco attuale.',
  changed: 'Modifiche non ancora inviate',
  choose: 'Scegli prodotti',
  current: 'Pubblicazione attuale del profilo',
  'current.none': 'Nessuna categoria ancora pubblicata',
  edit: 'Modifica categoria',
  empty: 'Ancora nessuna categoria',
  heading: 'Categorie dell’azienda',
  hint: 'Ordina i prodotti secondo il modo di lavorare della tua azienda.',
  history: 'Revisioni precedenti',
  'history.latest': 'Sono mostrati gli ultimi 25 invii.',
  kept: 'Collegamento del profilo mantenuto',
  missing: 'Informazioni sul prodotto non disponibili',
  moreAria: 'Altro per {{name}}',
  name: 'Nome della categoria',
  'new': 'Nuova categoria',
  outdated: 'La bozza è cambiata dopo questo invio. Il nuovo ordine ha bisogno di una sua revisione.',
  overtaken: 'Superata da modifiche successive',
  places: '{{count}} / {{most}} posti per prodotti',
  'publicationRead.BUSINESS_VERIFICATION_REQUIRED':
    'Le informazioni di pubblicazione di questa azienda al momento non sono disponibili.',
  'publicationRead.INVALID_RESPONSE': 'L’azione non è riuscita. Aggiorna le informazioni prima di riprovare.',
  'publicationRead.PERMISSION_DENIED':
    'Le informazioni di pubblicazione di questa azienda al momento non sono disponibili.',
  'publicationRefusal.BUSINESS_VERIFICATION_REQUIRED':
    'Le informazioni di pubblicazione di questa azienda al momento non sono disponibili.',
  'publicationRefusal.INVALID_RESPONSE':
    'Il risultato non è stato confermato. Riprova questa stessa azione prima di iniziarne un’altra.',
  'publicationRefusal.NETWORK':
    'Il risultato non è stato confermato. Riprova questa stessa azione prima di iniziarne un’altra.',
  'publicationRefusal.PERMISSION_DENIED':
    'Le informazioni di pubblicazione di questa azienda al momento non sono disponibili.',
  'publicationRefusal.REVIEW_REQUIRED':
    'La bozza è cambiata dopo questo invio. Il nuovo ordine ha bisogno di una sua revisione.',
  'publicationRefusal.VERSION_CONFLICT': 'L’azione non è riuscita. Aggiorna le informazioni prima di riprovare.',
  'publish.body':
    'Le assegnazioni revisionate di categorie e prodotti si applicano insieme. La pubblicazione dei prodotti e i diritti pubblicitari restano indipendenti.',
  'publish.confirm': 'Conferma la pubblicazione',
  'publish.question': 'Applicare questa versione approvata alla tua pagina?',
  'publish.verb': 'Pubblica questa versione',
  'publishing.separate':
    'Revisione e pubblicazione sono due passaggi. Una versione approvata cambia il profilo solo quando la pubblichi.',
  'publishing.title': 'Pubblicazione sul profilo',
  'review.changed': 'La bozza è cambiata dopo questo invio. Nessuno può più decidere su questa versione.',
  'review.closed': 'Al momento nessuno può decidere su questa versione.',
  'review.draft': 'Versione della bozza',
  'review.empty': 'Questa versione non ha categorie. Pubblicarla ritira quelle precedenti.',
  'review.intro': 'Esamina esattamente la revisione inviata: le categorie dell’azienda e i loro prodotti.',
  'review.notPublic': 'Non pubblico',
  'review.products': '{{count}} / {{most}} prodotti',
  'review.scope': 'Si decide solo su questa disposizione. Profilo, prodotti e pubblicità si decidono a parte.',
  'review.slot': 'Spazio {{number}}',
  'review.snapshot': 'Organizzazione delle categorie inviata',
  'review.status': 'Stato attuale',
  'review.status.approved': 'Approvato',
  'review.status.rejected': 'Modifiche richieste',
  'review.status.submitted': 'In esame',
  revision: 'Versione {{number}}',
  save: 'Salva la modifica',
  slug: 'Nome breve',
  slugHelp: 'Usa lettere minuscole, numeri, trattini o trattini bassi.',
  slugTaken: 'Un’altra categoria ha già questo nome breve.',
  'submit.body':
    'L’invio non approva prodotti né pubblica il profilo. Corvela esamina queste assegnazioni separatamente.',
  'submit.confirm': 'Conferma l’invio',
  'submit.question': 'Inviare questa bozza salvata in revisione?',
  'suggest.agree': 'Ho controllato questi dati e accetto che servano a preparare i suggerimenti.',
  'suggest.cancel': 'Annulla la preparazione',
  'suggest.cancelBody':
    'La richiesta si può annullare se la preparazione non è iniziata. Potrai chiedere un altro suggerimento più tardi.',
  'suggest.cancelled': 'La preparazione precedente è stata annullata. Controlla i dati e ricomincia.',
  'suggest.cancelTitle': 'Annullare la preparazione delle categorie?',
  'suggest.confirmCancel': 'Annulla la richiesta',
  'suggest.country': 'Paese (facoltativo)',
  'suggest.description': 'Descrivi la tua azienda',
  'suggest.descriptionHelp': 'Spiega cosa fai, per chi e cosa distingue la tua azienda.',
  'suggest.example': 'Esempio di prova locale. Questo suggerimento non viene dal vero servizio di IA.',
  'suggest.full': 'Posti liberi: {{count}}. Non sceglierne di più.',
  'suggest.industry': 'Settore',
  'suggest.intro':
    'Descrivi cosa fate e lascia che l’IA prepari le prime categorie. Modifica i suggerimenti e scegli quelli che vuoi.',
  'suggest.invalid': 'Controlla i nomi e i nomi brevi delle categorie. Ogni nome breve deve essere unico.',
  'suggest.keep': 'Continua a preparare',
  'suggest.name': 'Nome dell’azienda',
  'suggest.privacy': 'Si usa solo quello che scrivi qui.',
  'suggest.products': 'Prodotti e servizi',
  'suggest.productsHelp': 'Fai esempi di ciò che vendi o offri.',
  'suggest.queued': 'Il tuo suggerimento di categorie è in attesa di essere preparato.',
  'suggest.result': 'I tuoi suggerimenti di categorie',
  'suggest.resultHelp': 'Modifica i nomi e i nomi brevi, poi scegli le categorie che vuoi.',
  'suggest.selected': 'Categorie scelte: {{count}}',
  'suggest.take': 'Aggiungi alla bozza',
  'suggest.title': 'Categorie per la tua azienda',
  'suggest.unclear': 'Dettagli da chiarire',
  'suggest.verb': 'Prepara suggerimenti di categorie',
  'suggest.working': 'Il tuo suggerimento è in preparazione.',
  'suggestionRefusal.INVALID_RESPONSE': 'L’azione non è riuscita. I tuoi dati restano; controlla di nuovo lo stato.',
  'suggestionRefusal.PRODUCER_NOT_CONFIGURED':
    'La preparazione delle categorie con l’IA non è disponibile al momento. I tuoi dati restano; puoi organizzare le categorie a mano.',
  'suggestionRequest.INVALID_INPUT': 'L’azione non è riuscita. I tuoi dati restano; controlla di nuovo lo stato.',
  'suggestionRequest.INVALID_RESPONSE':
    'Il risultato della tua richiesta non è ancora confermato. Riprova la stessa richiesta per continuare.',
  'suggestionRequest.NETWORK':
    'Il risultato della tua richiesta non è ancora confermato. Riprova la stessa richiesta per continuare.',
  'suggestionRequest.PRODUCER_NOT_CONFIGURED':
    'La preparazione delle categorie con l’IA non è disponibile al momento. I tuoi dati restano; puoi organizzare le categorie a mano.',
  'suggestionRequest.VERSION_CONFLICT': 'L’azione non è riuscita. I tuoi dati restano; controlla di nuovo lo stato.',
  title: 'Categorie',
  unlisted: 'I prodotti da scegliere non sono disponibili.',
  view: 'Vedi pagina',
} satisfies Translation<typeof english>;

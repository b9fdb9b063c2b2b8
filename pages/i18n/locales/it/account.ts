import type { Translation } from '../../catalogues/catalogue.ts';
import type { account as english } from '../en/account.ts';

export const account = {
  'linking.AUTH_IDENTITY_ALREADY_LINKED': 'Questo account è già collegato a un account Corvela.',
  'linking.AUTH_LINKING_DISABLED': 'Il collegamento degli account è disattivato. Riprova più tardi.',
  'linking.AUTH_NETWORK_ERROR': 'Controlla la connessione e riprova.',
  'linking.AUTH_RATE_LIMITED': 'Troppi tentativi. Attendi un momento e riprova.',
  'linking.AUTH_SESSION_FAILED': 'La sessione è scaduta. Accedi di nuovo.',
  'linking.connecting': 'Completa il collegamento nel browser.',
  'linking.disconnected': 'L’account è stato scollegato.',
  'linking.failure': 'Impossibile avviare il collegamento. Riprova.',
  'linking.unavailable': 'Al momento non disponibile',
  'phone.recommended': 'Consigliato per la sicurezza del tuo account. Questo passaggio è facoltativo.',
  'phone.recommendedLater':
    'Consigliato per la sicurezza del tuo account. Puoi saltare questo passaggio e tornarci dalle impostazioni.',
  'phone.title': 'Verifica del telefono',
  'phone.unavailable': 'La verifica del telefono non è disponibile al momento.',
  'quickLock.body': 'La tua sessione resta aperta. I messaggi sono nascosti finché non sblocchi.',
  'quickLock.eyebrow': 'Blocco rapido',
  'quickLock.noPassword': 'Non hai una password? Esci e accedi di nuovo come al solito.',
  'quickLock.password': 'Password dell’account',
  'quickLock.title': 'Corvela è bloccata',
  'quickLock.unlock': 'Sblocca',
  'quickLock.wrongPassword': 'Questa password non è corretta.',
  'refusal.EXPORT_EXPIRED': 'Questa copia non è più valida. Chiedine una nuova.',
  'refusal.EXPORT_FAILED': 'Corvela non ha potuto preparare la copia dei tuoi dati.',
  'refusal.OWNED_COMMUNITIES': 'Prima affida a qualcun altro le community che sono tue.',
  'sessions.confirmOthers': 'Disconnettere tutte le altre sessioni di questo account?',
  'sessions.current': 'Sessione attuale',
  'sessions.desktop': 'App desktop',
  'sessions.empty': 'Non ci sono sessioni aperte.',
  'sessions.end': 'Disconnetti',
  'sessions.ended': 'Sessione disconnessa.',
  'sessions.endedLater':
    'Tutte le altre sono disconnesse. Dove Corvela è ancora in uso può volerci un po’ prima che si noti.',
  'sessions.endFailed': 'Non è stato possibile chiudere la sessione. Aggiorna l’elenco e riprova.',
  'sessions.endOthers': 'Disconnetti tutte le altre',
  'sessions.intro': 'Controlla su quali dispositivi è aperto il tuo account.',
  'sessions.lastUsed': 'Ultimo uso',
  'sessions.loadFailed': 'Non è stato possibile caricare le sessioni. Riprova.',
  'sessions.loading': 'Caricamento delle sessioni…',
  'sessions.password': 'Password attuale',
  'sessions.passwordIntro':
    'Inserisci di nuovo la password per continuare con questa operazione delicata per la sicurezza.',
  'sessions.passwordUnavailable': 'La verifica non è disponibile al momento. Riprova tra poco.',
  'sessions.retry': 'Riprova',
  'sessions.signedOut': 'Accedi per vedere le tue sessioni.',
  'sessions.title': 'Sessioni aperte',
  'sessions.unknownBrowser': 'Browser sconosciuto',
  'sessions.unknownDevice': 'Dispositivo sconosciuto',
  'sessions.web': 'Web',
  'sessions.wrongPassword': 'La password non corrisponde. Puoi riprovare.',
  'support.account.body':
    'Se non ricordi la password, scegline una nuova con «{{link}}» nella schermata di accesso. Se il link non arriva entro pochi minuti, guarda nello spam.\nSe l’email di conferma non è arrivata, puoi chiederne un’altra nella schermata di registrazione. Vale solo l’ultimo link.\nSe non hai più accesso all’app di autenticazione, scrivici dall’indirizzo email del tuo account. Non inviare mai i tuoi codici.',
  'support.account.title': 'Account e accesso',
  'support.age-policy.body':
    'L’età minima dipende dal tuo Paese. In Turchia possono registrarsi solo gli adulti.\nLa verifica ufficiale dell’età non è ancora attiva. Non inviare documenti d’identità a chi dice di scrivere per noi.\nSe il blocco per l’età è un errore, puoi chiedere una revisione.',
  'support.age-policy.title': 'Limite di età',
  'support.closeAria': 'Chiudi le informazioni di assistenza',
  'support.contact': 'Scrivici',
  'support.content-appeals.body':
    'Se non puoi usare l’app, segnala un contenuto dannoso per email, con il link e una breve descrizione.\nSe contesti una decisione che ti riguarda, scrivi la data e perché ti sembra sbagliata. La esamina chi non ha preso la prima decisione.\nPer diritti d’autore, marchi o diritti della persona, aggiungi ciò che dimostra che il diritto è tuo.',
  'support.content-appeals.title': 'Segnalazioni, ricorsi e diritti',
  'support.contentAria': 'Informazioni di assistenza',
  'support.email-preferences.body':
    'Puoi annullare l’iscrizione alla newsletter con il link in fondo a ogni email o nelle impostazioni.\nLe email sulla sicurezza e sul tuo account continuano ad arrivare finché l’account esiste.',
  'support.email-preferences.title': 'Newsletter e preferenze email',
  'support.howTo':
    'Scrivi «Corvela» e il tipo di richiesta nell’oggetto. Racconta in breve che cosa è successo, su quale dispositivo e più o meno a che ora. Se riguarda un account, scrivi dall’indirizzo email di quell’account.',
  'support.intro': 'Non serve accedere per chiedere aiuto, fare una richiesta sui tuoi dati o segnalare un contenuto.',
  'support.privacy.body':
    'Scrivi a {{email}} per le richieste sui tuoi dati secondo la KVKK. Rispondiamo entro 30 giorni.\nPuoi eliminare l’account nelle impostazioni dopo l’accesso. Se non riesci ad accedere, scrivici dall’indirizzo email dell’account.',
  'support.privacy.title': 'Dati personali ed eliminazione dell’account',
  'support.security.body':
    'Se pensi che qualcun altro sia entrato nel tuo account, cambia subito la password, chiudi le altre sessioni nelle impostazioni e avvisaci.\nSe hai trovato una vulnerabilità, invia i dettagli solo a {{email}} e non condividerli con nessuno finché non l’avremo corretta.',
  'support.security.title': 'Sicurezza dell’account e vulnerabilità',
  'support.social-sign-in.body':
    'Questi pulsanti aprono la pagina di accesso nel tuo browser. Alla fine il browser ti chiede di tornare a Corvela: accetta e hai finito.\nSe l’account è collegato a un altro account Corvela, accedi prima con quello e gestisci gli account collegati nelle impostazioni.',
  'support.social-sign-in.title': 'Accesso con Steam, Google e Apple',
  'support.support-scope.body':
    'Ti aiutiamo con account, pagamenti, sicurezza e problemi dell’app. Per le regole di una community scrivi ai suoi admin, per tutto il resto a {{email}}.\nCorvela non è un servizio di emergenza. In caso di pericolo chiama il 112.',
  'support.support-scope.title': 'Come possiamo aiutarti',
  'support.title': 'Centro assistenza Corvela',
  'support.warning':
    'Aprendo questa finestra non invii nulla. Non inviare mai password, codici monouso, chiavi di recupero, dati di pagamento o documenti d’identità non necessari.',
  'support.website': 'Sito dell’azienda: {{website}}',
} satisfies Translation<typeof english>;

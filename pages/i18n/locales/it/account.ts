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
  'phone.optional':
    'Consigliata per la sicurezza dell’account. Puoi saltare questo passaggio e riprenderlo nelle Impostazioni.',
  'phone.optionalSettings': 'Consigliata per la sicurezza dell’account. Questo passaggio è facoltativo.',
  'phone.title': 'Verifica del telefono',
  'phone.unavailable': 'La verifica del telefono non è disponibile al momento.',
  'quickLock.body': 'La tua sessione resta aperta. I messaggi sono nascosti finché non sblocchi.',
  'quickLock.eyebrow': 'Blocco rapido',
  'quickLock.password': 'Password dell’account',
  'quickLock.title': 'Corvela è bloccato',
  'quickLock.unlock': 'Sblocca',
  'quickLock.wrongPassword': 'Questa password non è corretta.',
} satisfies Translation<typeof english>;

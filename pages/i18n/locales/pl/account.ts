import type { Translation } from '../../catalogues/catalogue.ts';
import type { account as english } from '../en/account.ts';

export const account = {
  'linking.AUTH_IDENTITY_ALREADY_LINKED': 'To konto jest już połączone z kontem Corvela.',
  'linking.AUTH_LINKING_DISABLED': 'Łączenie kont jest wyłączone. Spróbuj ponownie później.',
  'linking.AUTH_NETWORK_ERROR': 'Sprawdź połączenie i spróbuj ponownie.',
  'linking.AUTH_RATE_LIMITED': 'Za dużo prób. Poczekaj chwilę i spróbuj ponownie.',
  'linking.AUTH_SESSION_FAILED': 'Sesja wygasła. Zaloguj się ponownie.',
  'linking.connecting': 'Dokończ łączenie konta w przeglądarce.',
  'linking.disconnected': 'Konto zostało odłączone.',
  'linking.failure': 'Nie można rozpocząć łączenia konta. Spróbuj ponownie.',
  'linking.unavailable': 'Obecnie niedostępne',
  'phone.optional': 'Zalecana dla bezpieczeństwa konta. Możesz pominąć ten krok i wrócić do niego w Ustawieniach.',
  'phone.optionalSettings': 'Zalecana dla bezpieczeństwa konta. Ten krok jest opcjonalny.',
  'phone.title': 'Weryfikacja telefonu',
  'phone.unavailable': 'Weryfikacja telefonu jest obecnie niedostępna.',
  'quickLock.body': 'Twoja sesja trwa. Wiadomości są ukryte, dopóki nie odblokujesz aplikacji.',
  'quickLock.eyebrow': 'Szybka blokada',
  'quickLock.password': 'Hasło do konta',
  'quickLock.title': 'Corvela jest zablokowana',
  'quickLock.unlock': 'Odblokuj',
  'quickLock.wrongPassword': 'To hasło jest nieprawidłowe.',
} satisfies Translation<typeof english>;

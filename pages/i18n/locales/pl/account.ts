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
  'phone.recommended': 'Zalecane dla bezpieczeństwa konta. Ten krok jest opcjonalny.',
  'phone.recommendedLater':
    'Zalecane dla bezpieczeństwa konta. Możesz pominąć ten krok i wrócić do niego w ustawieniach.',
  'phone.title': 'Weryfikacja telefonu',
  'phone.unavailable': 'Weryfikacja telefonu jest obecnie niedostępna.',
  'quickLock.body': 'Twoja sesja trwa. Wiadomości są ukryte, dopóki nie odblokujesz aplikacji.',
  'quickLock.eyebrow': 'Szybka blokada',
  'quickLock.noPassword': 'Nie masz hasła? Wyloguj się i zaloguj ponownie tak jak zwykle.',
  'quickLock.password': 'Hasło do konta',
  'quickLock.title': 'Corvela jest zablokowana',
  'quickLock.unlock': 'Odblokuj',
  'quickLock.wrongPassword': 'To hasło jest nieprawidłowe.',
  'refusal.EXPORT_EXPIRED': 'Ta kopia jest już nieważna. Poproś o nową.',
  'refusal.EXPORT_FAILED': 'Corvela nie mogła przygotować kopii Twoich danych.',
  'refusal.OWNED_COMMUNITIES': 'Najpierw przekaż społeczności, które do Ciebie należą.',
  'sessions.confirmOthers': 'Wylogować wszystkie inne sesje tego konta?',
  'sessions.current': 'Bieżąca sesja',
  'sessions.desktop': 'Aplikacja na komputer',
  'sessions.empty': 'Nie ma aktywnych sesji.',
  'sessions.end': 'Wyloguj',
  'sessions.ended': 'Sesja została wylogowana.',
  'sessions.endedLater':
    'Wszystkie inne zostały wylogowane. Tam, gdzie Corvela nadal działa, może to być widoczne dopiero po chwili.',
  'sessions.endFailed': 'Nie udało się zamknąć sesji. Odśwież listę i spróbuj ponownie.',
  'sessions.endOthers': 'Wyloguj wszystkie inne',
  'sessions.intro': 'Sprawdź, na jakich urządzeniach zalogowane jest Twoje konto.',
  'sessions.lastUsed': 'Ostatnio używana',
  'sessions.loadFailed': 'Nie udało się wczytać sesji. Spróbuj ponownie.',
  'sessions.loading': 'Wczytujemy sesje…',
  'sessions.password': 'Obecne hasło',
  'sessions.passwordIntro': 'Wpisz hasło ponownie, aby kontynuować tę czynność ważną dla bezpieczeństwa.',
  'sessions.passwordUnavailable': 'Sprawdzenie jest chwilowo niedostępne. Spróbuj ponownie za chwilę.',
  'sessions.retry': 'Spróbuj ponownie',
  'sessions.signedOut': 'Zaloguj się, aby zobaczyć swoje sesje.',
  'sessions.title': 'Aktywne sesje',
  'sessions.unknownBrowser': 'Nieznana przeglądarka',
  'sessions.unknownDevice': 'Nieznane urządzenie',
  'sessions.web': 'Przeglądarka',
  'sessions.wrongPassword': 'Hasło się nie zgadza. Możesz spróbować ponownie.',
  'support.account.body':
    'Nowe hasło ustawisz na ekranie logowania, wybierając „{{link}}”. Jeśli link nie przyjdzie w ciągu kilku minut, zajrzyj do spamu.\nJeśli e-mail z potwierdzeniem nie dotarł, możesz poprosić o kolejny na ekranie rejestracji. Działa tylko najnowszy link.\nJeśli nie masz już dostępu do aplikacji uwierzytelniającej, napisz do nas z adresu e-mail swojego konta. Nigdy nie wysyłaj kodów.',
  'support.account.title': 'Konto i logowanie',
  'support.age-policy.body':
    'Minimalny wiek zależy od kraju. W Turcji mogą się rejestrować tylko dorośli.\nOficjalna weryfikacja wieku nie jest jeszcze dostępna. Nie wysyłaj dokumentu tożsamości nikomu, kto podaje się za nas.\nJeśli blokada ze względu na wiek to pomyłka, możesz poprosić o sprawdzenie.',
  'support.age-policy.title': 'Minimalny wiek',
  'support.closeAria': 'Zamknij informacje o pomocy',
  'support.contact': 'Napisz do nas',
  'support.content-appeals.body':
    'Jeśli nie możesz używać aplikacji, zgłoś szkodliwą treść e-mailem, z linkiem i krótkim opisem.\nJeśli nie zgadzasz się z decyzją w swojej sprawie, podaj jej datę i napisz, dlaczego jest błędna. Sprawdzi ją ktoś inny niż za pierwszym razem.\nW sprawach praw autorskich, znaków towarowych lub dóbr osobistych dołącz dowód, że prawo należy do Ciebie.',
  'support.content-appeals.title': 'Zgłaszanie treści, odwołania i naruszenia praw',
  'support.contentAria': 'Informacje o pomocy',
  'support.email-preferences.body':
    'Z newslettera wypiszesz się linkiem na dole każdego e-maila albo w ustawieniach.\nE-maile o bezpieczeństwie i koncie przychodzą, dopóki konto istnieje.',
  'support.email-preferences.title': 'Newsletter i ustawienia e-maili',
  'support.howTo':
    'Wpisz w temacie „Corvela” i rodzaj sprawy. Napisz krótko, co się stało, na jakim urządzeniu i mniej więcej o której. Jeśli chodzi o konto, napisz z adresu e-mail tego konta.',
  'support.intro': 'Nie trzeba się logować, żeby uzyskać pomoc, zapytać o swoje dane albo zgłosić treść.',
  'support.privacy.body':
    'Wnioski dotyczące danych osobowych (KVKK) wysyłaj na {{email}}. Odpowiadamy najpóźniej w ciągu 30 dni.\nKonto możesz usunąć w ustawieniach po zalogowaniu. Jeśli nie możesz się zalogować, napisz do nas z adresu e-mail konta.',
  'support.privacy.title': 'Dane osobowe i usunięcie konta',
  'support.security.body':
    'Jeśli podejrzewasz, że ktoś inny był na Twoim koncie, od razu zmień hasło, zakończ inne sesje w ustawieniach i daj nam znać.\nJeśli wiesz o luce w zabezpieczeniach, wyślij szczegóły tylko na {{email}} i nie dziel się nimi z nikim, zanim jej nie usuniemy.',
  'support.security.title': 'Bezpieczeństwo konta i zgłaszanie luk',
  'support.social-sign-in.body':
    'Te przyciski otwierają stronę logowania w przeglądarce. Na koniec przeglądarka pyta, czy wrócić do Corveli. Zgódź się i gotowe.\nJeśli to konto jest połączone z innym kontem Corveli, zaloguj się najpierw na tamto, a potem zarządzaj połączonymi kontami w ustawieniach.',
  'support.social-sign-in.title': 'Logowanie przez Steam, Google i Apple',
  'support.support-scope.body':
    'Pomagamy w sprawach konta, płatności, bezpieczeństwa i działania aplikacji. O zasady społeczności pytaj jej administratorów, o wszystko inne pisz na {{email}}.\nCorvela to nie służba ratunkowa. W razie zagrożenia dzwoń pod 112.',
  'support.support-scope.title': 'W czym pomagamy',
  'support.title': 'Centrum pomocy Corveli',
  'support.warning':
    'Otwarcie tego okna niczego nie wysyła. Nigdy nie wysyłaj hasła, kodu jednorazowego, klucza odzyskiwania, danych płatniczych ani zbędnych dokumentów tożsamości.',
  'support.website': 'Strona firmy: {{website}}',
} satisfies Translation<typeof english>;

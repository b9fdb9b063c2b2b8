import type { Translation } from '../../../catalogues/catalogue.ts';
import type { help as english } from '../../en/late/help.ts';

export const help = {
  actions: 'Uzyskaj pomoc',
  connected: 'Połączono',
  'contact.answer': 'Odpowiadamy e-mailem.',
  'contact.copied': 'Raport skopiowany. Możesz go wysłać, gdy wróci połączenie.',
  'contact.copy': 'Kopiuj raport offline',
  'contact.description': 'Opis',
  'contact.failed': 'Nie udało się przygotować raportu. Spróbuj ponownie.',
  'contact.hint': 'Diagnostyka powstaje tylko wtedy, gdy wybierzesz jej eksport.',
  'contact.received': 'Twoja prośba o pomoc dotarła.',
  'contact.required': 'Wpisz temat i krótki opis.',
  'contact.sending': 'Wysyłamy…',
  'contact.subject': 'Temat',
  'contact.submit': 'Wyślij bezpiecznie',
  'contact.title': 'Napisz do nas',
  'diagnostics.canceled': 'Eksport anulowany.',
  'diagnostics.export': 'Eksportuj diagnostykę',
  'diagnostics.exported': 'Diagnostyka wyeksportowana.',
  'diagnostics.exporting': 'Eksportujemy…',
  'diagnostics.failed': 'Nie udało się wyeksportować diagnostyki.',
  'diagnostics.hint': 'Plik JSON nie zawiera danych logowania ani prywatnych wiadomości.',
  'diagnostics.title': 'Diagnostyka',
  'legal.acceptableUse': 'Dozwolone użytkowanie',
  'legal.guidelines': 'Zasady społeczności',
  'legal.privacy': 'Prywatność',
  'legal.terms': 'Regulamin',
  'legal.title': 'Dokumenty prawne',
  noMatch: 'Żaden temat pomocy nie pasuje do wyszukiwania.',
  offline: 'Pomoc offline',
  offlineHint: 'Bez połączenia możesz czytać pomoc, kopiować raport i eksportować diagnostykę.',
  resetSearch: 'Wyczyść wyszukiwanie, aby zobaczyć wszystkie tematy.',
  search: 'Szukaj w pomocy',
  'topic.communities.steps':
    'W „Odkrywaj” znajdziesz społeczności otwarte dla wszystkich. Jedne wpuszczają od razu, inne najpierw pytają.\nMasz zaproszenie? Kliknij link albo wybierz „Mam zaproszenie” w „Społecznościach” i wklej go tam. Jeśli już nie działa, poproś o nowy.\nMożesz czytać, ale nie pisać? To znaczy, że tylko się rozglądasz: najpierw dołącz. Na niektórych kanałach piszą tylko osoby, które prowadzą społeczność.\nTo Twoja społeczność? Menu obok jej nazwy prowadzi do wszystkiego, co możesz zmienić.',
  'topic.communities.summary': 'Znajdź jedną, wejdź i dołącz do rozmowy.',
  'topic.communities.title': 'Społeczności',
  'topic.communities.words':
    'grupa, serwer, kanał, dołącz, link z zaproszeniem, zaproszenie, opuść, członkowie, role, moderator, odkrywaj',
  'topic.direct-messages.steps':
    'Enter wysyła wiadomość, Shift + Enter zaczyna nowy wiersz.\nOsoba spoza Twoich znajomych może dostać pierwszą wiadomość jako prośbę. Możesz pisać dalej, gdy ją przyjmie.\nNie możesz do kogoś napisać? Może przyjmuje wiadomości tylko od znajomych. Pomóc może zaproszenie do znajomych.\nKtoś Ci dokucza? Otwórz menu u góry czatu: możesz tam tę osobę wyciszyć, zablokować lub zgłosić. Nie dowie się o tym.\nKto może do Ciebie pisać, wybierasz w ustawieniach prywatności.',
  'topic.direct-messages.summary': 'Pisz i wybieraj, kto pisze do Ciebie.',
  'topic.direct-messages.title': 'Wiadomości prywatne',
  'topic.direct-messages.words':
    'dm, czat, pisać, wysłać, prośba, zablokuj, wycisz, zgłoś, nieznajomy, spam, nękanie, prywatne',
  'topic.export-diagnostics.steps':
    'Wybierz na tej stronie „Eksportuj diagnostykę” i miejsce na plik.\nZajrzyj do niego: to zwykły tekst. Nie ma w nim haseł, kluczy ani prywatnych wiadomości.\nNajpierw napisz do nas, a plik wyślij, gdy o niego poprosimy. Nigdy nie dodawaj haseł, kodów ani prywatnych wiadomości.',
  'topic.export-diagnostics.summary': 'Plik, który pokazuje nam, co nie działa.',
  'topic.export-diagnostics.title': 'Eksport diagnostyki',
  'topic.export-diagnostics.words': 'dziennik, log, plik, json, zapisz, szczegóły techniczne',
  'topic.feed.steps':
    '„Główna” pokazuje wzmianki, odpowiedzi i posty z Twoich społeczności. W „Obserwujesz” zostają tylko osoby, które obserwujesz.\nNic tu jeszcze nie ma? Dołącz do społeczności albo zacznij kogoś obserwować, a pojawią się tu posty.\nZa dużo naraz? „Filtruj” pokazuje tylko to, co nieprzeczytane, zapisane lub z dzisiaj.\nZakładka przy poście zachowuje go na później. Znajdziesz go w „Zakładkach”.\nPost otwiera się na swoim kanale tylko tak długo, jak możesz czytać ten kanał.',
  'topic.feed.summary': 'Zobacz, co nowego, i zachowaj, co ważne.',
  'topic.feed.title': 'Aktualności',
  'topic.feed.words': 'główna, post, wzmianka, obserwuj, zakładka, zapisane, filtr, pusto, nowości',
  'topic.getting-started.steps':
    'Po lewej są Twoje miejsca: „Główna” pokazuje nowości, „Wiadomości” są dla Ciebie i znajomych, a w „Społecznościach” spotykasz grupy.\nSzukasz kogoś? Otwórz „Znajomi” i wpisz imię.\nWyszukiwarka u góry znajduje ludzi, społeczności, kanały i pomoc, gdziekolwiek jesteś.\nImię, hasło, język i wygląd są w ustawieniach. Otwiera je koło zębate w lewym dolnym rogu.',
  'topic.getting-started.summary': 'Rozejrzyj się i znajdź znajomych.',
  'topic.getting-started.title': 'Pierwsze kroki',
  'topic.getting-started.words':
    'początek, nowe konto, znajdź znajomych, konto, profil, hasło, e-mail, język, ustawienia, tryb ciemny',
  'topic.install-update.steps':
    'Otwórz ustawienia aktualizacji. Pokazują Twoją wersję i szukają nowszej.\nJeśli jest nowsza, pobierz ją tam i uruchom Corvelę ponownie, aby ją zainstalować. To, co jest napisane i jeszcze niewysłane, zostaje.\nCorvela nie może się sama zaktualizować? Pobierz najnowszą wersję z {{website}} i zainstaluj ją na starej.\nWindows pyta, czy ufasz plikowi? Zgódź się tylko wtedy, gdy pochodzi z {{website}}.',
  'topic.install-update.summary': 'Najnowsza wersja, bezpiecznie.',
  'topic.install-update.title': 'Instalacja i aktualizacja',
  'topic.install-update.words': 'aktualizuj, nowa wersja, pobierz, instalator, windows, zainstaluj ponownie',
  'topic.report-problem.steps':
    'Napisz krok po kroku, co się działo, co miało się stać i co stało się zamiast tego. Pomiń hasła i prywatne wiadomości.\nGdy masz połączenie, Twoja prośba dociera do nas od razu. Ta strona powie, czy dotarła, a my odpowiemy e-mailem.\nBrak połączenia? Skopiuj raport. Nikt go nie ma, dopóki go nie wyślesz.\nWysyłanie nie działa? Napisz na {{email}}. Przejrzyj diagnostykę, zanim ją dołączysz.',
  'topic.report-problem.summary': 'Opowiedz, co się stało, a pomożemy.',
  'topic.report-problem.title': 'Zgłoś problem',
  'topic.report-problem.words': 'wsparcie, kontakt, błąd, opinia, skarga, e-mail, napisać do was, człowiek',
  'topic.troubleshooting.steps':
    'Brak połączenia? Powie o tym góra okna. Twoje wiadomości czekają i wyjdą same.\nCoś się zacina? Wyłącz Corvelę i uruchom ją ponownie. Jeśli zamknięcie tylko ukrywa okno, wyłącz ją ikoną obok zegara.\nBrak powiadomień? Sprawdź, czy „Nie przeszkadzać” jest wyłączone i czy system pozwala Corveli na powiadomienia.\nNadal to samo? Uruchom Corvelę w trybie awaryjnym z ustawień zaawansowanych. Działa wtedy tylko to, co najważniejsze.\nJeśli nic nie pomaga, napisz do nas, co się działo i co było widać.',
  'topic.troubleshooting.summary': 'Gdy coś się zacina albo nie dociera.',
  'topic.troubleshooting.title': 'Rozwiązywanie problemów',
  'topic.troubleshooting.words':
    'awaria, zawieszony, wolno, zepsute, offline, brak połączenia, internet, brak powiadomień, nie ładuje się, uruchom ponownie, tryb awaryjny',
  'topic.voice-screen-share.steps':
    'Nikt Cię nie słyszy? Spójrz na swój mikrofon w pokoju: przekreślony jest wyłączony.\nJest włączony, a nadal nikt Cię nie słyszy? Sprawdź go w ustawieniach głosu. Jeśli pasek się nie rusza, wybierz inny mikrofon albo zezwól na niego Corveli w ustawieniach systemu.\nNikogo nie słyszysz? Sprawdź, czy słuchawki w pokoju nie są przekreślone, i odtwórz dźwięk próbny w ustawieniach głosu.\nAby pokazać ekran, najpierw wejdź do pokoju. Udostępnij jedno okno zamiast całego ekranu, żeby nikt nie widział Twoich wiadomości ani haseł.\nUdostępniasz, dopóki tego nie zakończysz albo nie wyjdziesz. Inni mogą nagrać to, co widzą i słyszą.',
  'topic.voice-screen-share.summary': 'Nikt Cię nie słyszy albo nikogo nie słyszysz.',
  'topic.voice-screen-share.title': 'Głos i udostępnianie ekranu',
  'topic.voice-screen-share.words':
    'mikrofon, słuchawki, głośnik, dźwięk, audio, kamera, połączenie, echo, cisza, nie słyszą mnie, czarny ekran',
  topics: 'Tematy pomocy',
} satisfies Translation<typeof english>;

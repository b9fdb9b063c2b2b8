import type { Translation } from '../../catalogues/catalogue.ts';
import type { legal as english } from '../en/legal.ts';

export const legal = {
  'age.checking': 'Sprawdzamy wymagany wiek…',
  'age.failed': 'Nie udało się sprawdzić wieku, więc dostęp pozostaje zamknięty. Możesz spróbować ponownie.',
  'age.featureRequired': 'Ta funkcja wymaga potwierdzenia wieku. W Türkiye użyj potwierdzenia wieku z e-Devlet.',
  'age.minimum':
    'Osoby poniżej 15 lat nie mogą aktywować konta ani korzystać z usługi. Samo podanie wieku lub akceptacja regulaminu nie potwierdza wieku. Dla osób w wieku 15–17 lat dostęp pozostaje zamknięty, dopóki nie będą gotowe wymagane zabezpieczenia i uprawniona weryfikacja.',
  'age.openFailed':
    'Nie udało się otworzyć okna oficjalnej weryfikacji. Sprawdź, czy wyskakujące okna są dozwolone, i spróbuj ponownie.',
  'age.pending':
    'Oficjalna weryfikacja jest w osobnym oknie. Odśwież stan, gdy serwer otrzyma wynik. Samo otwarcie okna nie potwierdza wieku.',
  'age.refresh': 'Odśwież stan',
  'age.regionPolicyUnavailable':
    'W tym regionie nie obowiązują jeszcze żadne zasady dostępu. Napisz do pomocy technicznej. Zmiana kraju w profilu nie da dostępu.',
  'age.regionReviewRequired':
    'Serwer nie sprawdził jeszcze regionu Twojego konta. To nie jest wynik weryfikacji wieku. Napisz do pomocy technicznej i poproś o sprawdzenie regionu.',
  'age.required': 'Zanim przejdziesz dalej, potwierdź wymagany wiek oficjalną drogą.',
  'age.restricted':
    'Dostęp jest zamknięty ze względu na wiek. Jeśli uważasz, że to błąd, możesz bezpłatnie poprosić o sprawdzenie przez człowieka, po turecku.',
  'age.signIn': 'Zaloguj się, aby zobaczyć, co dotyczy Ciebie.',
  'age.start': 'Zacznij oficjalną weryfikację',
  'age.starting': 'Zaczynamy…',
  'age.support': 'Odwołanie w sprawie wieku / pomoc',
  'age.title': 'Wymagany wiek',
  'age.unavailable':
    'Oficjalna weryfikacja wieku jest teraz niedostępna. Ten ekran nie potwierdza wieku ani nie daje dostępu.',
  'age.uploadFailed': 'Nie udało się zweryfikować tokena. Sprawdź oficjalny token i spróbuj ponownie.',
  'age.uploadToken': 'Prześlij token weryfikacji wieku z e-Devlet',
  'age.verified': 'Serwer potwierdził, że masz wymagany wiek.',
  'terms.accept': 'Akceptuj i przejdź dalej',
  'terms.accepting': 'Zapisujemy…',
  'terms.body':
    'Twoja wcześniejsza zgoda nie obejmuje wersji {{version}}. Zanim przejdziesz dalej, przeczytaj robocze dokumenty prawne bety.',
  'terms.checking': 'Sprawdzamy…',
  'terms.consent': 'Akceptuję aktualny regulamin i znam informację o prywatności.',
  'terms.eyebrow': 'Nowy regulamin',
  'terms.first': 'Regulamin nie ma jeszcze Twojej zgody. Zanim przejdziesz dalej, przeczytaj wersję {{version}}.',
  'terms.label': 'Nowy regulamin Corveli',
  'terms.note': 'Te dokumenty to wersje robocze w trakcie analizy prawnej. Zapisujemy wersję i czas serwera.',
  'terms.retry': 'Spróbuj ponownie',
  'terms.signOut': 'Wyloguj się',
  'terms.title': 'Przeczytaj nowy regulamin Corveli',
  'terms.uncheckedBody': 'Spróbuj ponownie, gdy wróci połączenie, a potem przejdź dalej.',
  'terms.uncheckedEyebrow': 'Brak połączenia',
  'terms.uncheckedTitle': 'Nie udało się sprawdzić Twojej zgody',
} satisfies Translation<typeof english>;

import type { Translation } from '../../catalogues/catalogue.ts';
import type { business as english } from '../en/business.ts';

export const business = {
  'about.category': 'Kategoria',
  'about.founded': 'Rok założenia',
  'about.location': 'Siedziba',
  'about.title': 'Informacje',
  'about.website': 'Strona internetowa',
  'follow.failed': 'Nie udało się wczytać informacji o obserwowaniu.',
  'page.actions': 'Co możesz zrobić',
  'page.aria': 'Profil firmy',
  'page.namedAria': 'Profil firmy {{name}}',
  'posts.empty': 'Nie ma jeszcze postów',
  'posts.more': 'Więcej postów',
  'posts.products': 'Produkty w tym poście',
  'posts.title': 'Posty',
  'purchase.body':
    'Linki do produktów otwierają się w przeglądarce na stronie {{site}}. Zakup i płatność odbywają się na stronie sprzedawcy.',
  'purchase.title': 'Zakupy',
  'refusal.BUSINESS_PROFILE_UNAVAILABLE': 'Ta firma nie ma już publicznej strony.',
  'refusal.PRODUCT_SHARING_OFF': 'Ta firma nie pozwala udostępniać swoich produktów w społecznościach.',
  'sections.aria': 'Części profilu',
  'sections.products': 'Produkty',
  'sections.showcase': 'Witryna',
  'showcase.choose': 'Wybierz aranżację',
  'showcase.chosen': 'Produkty wybrane przez firmę',
  'showcase.points': 'Odkrywaj produkty za pomocą numerowanych punktów.',
  'showcase.setup': 'Aranżacja {{number}}',
  'showcase.setups': 'Aranżacje',
  'showcase.spotlight': 'W centrum uwagi',
  'verified.body':
    'Tożsamość tej firmy została sprawdzona przez zespół Corveli. Nie jest to gwarancja jakości produktów.',
  'verified.explanation':
    'Sprawdzamy, kto stoi za firmą. Informacje o produktach i warunki zakupu znajdziesz na stronie sprzedawcy.',
  'verified.how': 'Na czym polega weryfikacja?',
  'verified.title': 'Zweryfikowana firma',
} satisfies Translation<typeof english>;

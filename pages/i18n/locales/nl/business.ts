import type { Translation } from '../../catalogues/catalogue.ts';
import type { business as english } from '../en/business.ts';

export const business = {
  'about.category': 'Categorie',
  'about.founded': 'Opgericht',
  'about.location': 'Locatie',
  'about.title': 'Over',
  'about.website': 'Website',
  'follow.failed': 'Wie hier volgt, kon niet worden geladen.',
  'page.actions': 'Wat je kunt doen',
  'page.aria': 'Bedrijfsprofiel',
  'page.namedAria': 'Bedrijfsprofiel van {{name}}',
  'posts.empty': 'Nog geen posts',
  'posts.more': 'Meer posts',
  'posts.products': 'Producten in deze post',
  'posts.title': 'Posts',
  'purchase.body':
    'Productlinks openen in je browser op {{site}}. Kopen en betalen doe je op de website van de verkoper.',
  'purchase.title': 'Kopen',
  'refusal.BUSINESS_PROFILE_UNAVAILABLE': 'Dit bedrijf heeft geen openbare pagina meer.',
  'refusal.PRODUCT_SHARING_OFF': 'Dit bedrijf laat zijn producten niet in community’s delen.',
  'sections.aria': 'Onderdelen van het profiel',
  'sections.products': 'Producten',
  'sections.showcase': 'Etalage',
  'showcase.choose': 'Kies een opstelling',
  'showcase.chosen': 'Producten die het bedrijf heeft gekozen',
  'showcase.points': 'Ontdek de producten via de genummerde punten.',
  'showcase.setup': 'Opstelling {{number}}',
  'showcase.setups': 'Opstellingen',
  'showcase.spotlight': 'In de schijnwerpers',
  'verified.body':
    'Corvela heeft gecontroleerd wie er achter dit bedrijf zit. Dat zegt niets over de kwaliteit van de producten.',
  'verified.explanation':
    'De controle gaat over wie het bedrijf is. Bekijk productgegevens en koopvoorwaarden apart op de website van de verkoper.',
  'verified.how': 'Hoe werkt die controle?',
  'verified.title': 'Geverifieerd bedrijf',
} satisfies Translation<typeof english>;

import type { Translation } from '../../catalogues/catalogue.ts';
import type { categories as english } from '../en/categories.ts';

export const categories = {
  add: 'Categorie maken',
  'archive.body': 'De producten verdwijnen uit dit concept. Je pagina blijft zoals ze is tot je opnieuw publiceert.',
  'archive.title': 'Deze categorie archiveren?',
  'archive.verb': 'Archiveren',
  capacity:
    'Elke categorie heeft 6 plaatsen. Producten die nog op je pagina staan, houden hun plaats tot je publiceert.',
  'categoryRefusal.CATEGORY_CAPACITY_EXCEEDED': 'In deze categorie is geen plaats meer.',
  'categoryRefusal.CATEGORY_SLOT_OCCUPIED':
    'Iemand anders heeft de categorieën gewijzigd. Bekijk ze en probeer het opnieuw.',
  'categoryRefusal.CONTEXT_STALE': 'Deze categorieën zijn gewijzigd. Open ze opnieuw.',
  'categoryRefusal.REVIEW_REQUIRED':
    'Het concept is na het indienen gewijzigd. De nieuwe indeling moet zelf worden beoordeeld.',
  'categoryRefusal.VERSION_CONFLICT': 'Iemand anders heeft de categorieën gewijzigd. Bekijk ze en probeer het opnieuw.',
  choose: 'Producten kiezen',
  desk: 'Categoriebeoordeling',
  edit: 'Categorie bewerken',
  empty: 'Nog geen categorieën',
  heading: 'Categorieën van je bedrijf',
  hint: 'Orden je producten zoals je bedrijf werkt.',
  history: 'Eerdere beoordelingen',
  kept: 'Nog op je pagina',
  missing: 'Geen productinformatie beschikbaar',
  moreAria: 'Meer voor {{name}}',
  name: 'Naam van de categorie',
  outdated: 'Het concept is na het indienen gewijzigd. De nieuwe indeling moet zelf worden beoordeeld.',
  places: '{{count}} / {{most}} productplaatsen',
  'publish.body': 'De beoordeelde categorieën en hun producten vervangen die op je pagina.',
  'publish.question': 'Deze goedgekeurde versie op je pagina zetten?',
  'publish.verb': 'Deze versie publiceren',
  'review.changed':
    'Het bedrijf heeft zijn concept na het indienen gewijzigd. Over deze versie kan niet meer worden beslist.',
  'review.empty': 'Deze versie heeft geen categorieën. Als ze wordt gepubliceerd, verdwijnen de vorige.',
  'review.help': 'Een beslissing opslaan publiceert niets automatisch.',
  'review.notPublic': 'Niet openbaar',
  slug: 'Korte naam',
  slugHelp: 'Gebruik kleine letters, cijfers, streepjes of onderstrepingstekens.',
  slugTaken: 'Een andere categorie heeft deze korte naam al.',
  title: 'Categorieën',
  view: 'Pagina bekijken',
} satisfies Translation<typeof english>;

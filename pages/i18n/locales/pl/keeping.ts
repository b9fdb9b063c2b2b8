import type { Translation } from '../../catalogues/catalogue.ts';
import type { keeping as english } from '../en/keeping.ts';

export const keeping = {
  'collections.count': {
    few: '{{count}} produkty',
    many: '{{count}} produktów',
    one: '{{count}} produkt',
    other: '{{count}} produktu',
  },
  'collections.create': 'Utwórz kolekcję',
  'collections.delete': 'Usuń kolekcję',
  'collections.deleteBody': 'Produkty z niej pozostaną zapisane.',
  'collections.deleteQuestion': 'Usunąć „{{name}}”?',
  'collections.deleteVerb': 'Usuń',
  'collections.name': 'Nazwa kolekcji',
  'collections.new': 'Nowa kolekcja',
  'collections.own': 'Twoje kolekcje',
  'collections.rename': 'Zmień nazwę kolekcji',
  'collections.renameVerb': 'Zmień nazwę',
  'library.COLLECTION_NAME_TAKEN': 'Masz już kolekcję o tej nazwie.',
  'library.PRODUCT_UNAVAILABLE': 'Ten produkt nie jest już oferowany.',
  'library.REVISION_CONFLICT': 'Firma właśnie zmieniła ten produkt. Otwórz go ponownie.',
  'library.VERSION_CONFLICT':
    'Twoja biblioteka zmieniła się gdzie indziej. Sprawdź, jak wygląda teraz, i spróbuj ponownie.',
  'save.all': 'Wszystkie zapisane produkty',
  'save.cardAria': 'Zapisano: {{name}}',
  'save.leavesCollections': 'Usunięcie stąd usuwa produkt także z twoich kolekcji.',
  'save.outdated': 'Ten produkt mógł się zmienić. Możesz go usunąć; aby dodać, otwórz go ponownie.',
  'save.private': 'Tylko dla ciebie',
  'save.saved': 'Zapisano',
  'save.seeAll': 'Zobacz wszystkie',
  'save.title': 'Zapisane produkty',
  'save.verb': 'Zapisz',
  'saved.empty': 'Nie ma jeszcze zapisanych produktów',
  'saved.emptyCollection': 'W tej kolekcji nic jeszcze nie ma',
  'saved.emptyHint': 'Zapisz produkt na jego stronie, a znajdziesz go tutaj.',
  'saved.gone': 'Już nieoferowany',
} satisfies Translation<typeof english>;

import type { Translation } from '../../catalogues/catalogue.ts';
import type { keeping as english } from '../en/keeping.ts';

export const keeping = {
  'collections.count': {
    few: '{{count}} товара',
    many: '{{count}} товаров',
    one: '{{count}} товар',
    other: '{{count}} товара',
  },
  'collections.create': 'Создать подборку',
  'collections.delete': 'Удалить подборку',
  'collections.deleteBody': 'Товары из неё останутся в сохранённом.',
  'collections.deleteQuestion': 'Удалить «{{name}}»?',
  'collections.deleteVerb': 'Удалить',
  'collections.name': 'Название подборки',
  'collections.new': 'Новая подборка',
  'collections.own': 'Твои подборки',
  'collections.rename': 'Переименовать подборку',
  'collections.renameVerb': 'Переименовать',
  'library.COLLECTION_NAME_TAKEN': 'У тебя уже есть подборка с таким названием.',
  'library.PRODUCT_UNAVAILABLE': 'Этот товар больше не предлагают.',
  'library.REVISION_CONFLICT': 'Компания только что изменила этот товар. Открой его ещё раз.',
  'library.VERSION_CONFLICT':
    'Твоя библиотека изменилась в другом месте. Посмотри, что в ней сейчас, и попробуй снова.',
  'save.all': 'Все сохранённые товары',
  'save.cardAria': 'Сохранено: {{name}}',
  'save.leavesCollections': 'Если убрать отсюда, товар исчезнет и из твоих подборок.',
  'save.outdated': 'Товар мог измениться. Его можно убрать, а чтобы добавить, открой его заново.',
  'save.private': 'Видно только тебе',
  'save.saved': 'Сохранено',
  'save.seeAll': 'Показать все',
  'save.title': 'Сохранённые товары',
  'save.verb': 'Сохранить',
  'saved.empty': 'Сохранённых товаров пока нет',
  'saved.emptyCollection': 'В этой подборке пока ничего нет',
  'saved.emptyHint': 'Сохрани товар на его странице, и он найдётся здесь.',
  'saved.gone': 'Больше не предлагается',
} satisfies Translation<typeof english>;

import type { Translation } from '../../catalogues/catalogue.ts';
import type { business as english } from '../en/business.ts';

export const business = {
  'about.category': 'Категория',
  'about.founded': 'Год основания',
  'about.location': 'Где находится',
  'about.title': 'О компании',
  'about.website': 'Сайт',
  'follow.failed': 'Не удалось загрузить данные о подписке.',
  'page.actions': 'Что можно сделать',
  'page.aria': 'Профиль компании',
  'page.namedAria': 'Профиль компании {{name}}',
  'posts.empty': 'Постов пока нет',
  'posts.more': 'Ещё посты',
  'posts.products': 'Товары в этом посте',
  'posts.title': 'Посты',
  'purchase.body': 'Ссылки на товары открываются в браузере на {{site}}. Покупка и оплата проходят на сайте продавца.',
  'purchase.title': 'Покупка',
  'refusal.BUSINESS_PROFILE_UNAVAILABLE': 'У этой компании больше нет публичной страницы.',
  'refusal.PRODUCT_SHARING_OFF': 'Эта компания не разрешает делиться её товарами в сообществах.',
  'sections.aria': 'Разделы профиля',
  'sections.products': 'Товары',
  'verified.body': 'Corvela проверила, кто стоит за этой компанией. Качество товаров это не гарантирует.',
  'verified.explanation':
    'Проверяется только сама компания. Сведения о товарах и условия покупки смотри на сайте продавца.',
  'verified.how': 'Как проходит проверка?',
  'verified.title': 'Проверенная компания',
} satisfies Translation<typeof english>;

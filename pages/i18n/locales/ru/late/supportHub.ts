import type { Translation } from '../../../catalogues/catalogue.ts';
import type { supportHub as english } from '../../en/late/supportHub.ts';

export const supportHub = {
  actions: 'Ещё действия',
  aria: 'О проекте ZERRIK',
  back: 'Обзор',
  delete: 'Удалить записку',
  'delete.body': 'Она исчезнет со стены ZERRIK.',
  'delete.title': 'Убрать твою записку?',
  edit: 'Изменить записку',
  empty: 'Оставь первую записку для ZERRIK.',
  lede: 'Следи за тем, как рождается ZERRIK, и оставь пару слов его создателям.',
  more: 'Показать ещё',
  notes: 'Слова поддержки',
  order: 'Порядок',
  'order.newest': 'Новые',
  'order.oldest': 'Старые',
  project: 'Проект',
  report: 'Пожаловаться',
  reported: 'Спасибо. Мы посмотрим.',
  save: 'Сохранить',
  sign: 'Подписать',
  write: 'Оставить записку',
  'write.hint': 'Её увидят все, вместе с твоим именем.',
  'write.label': 'Твоя записка для ZERRIK',
  'write.words': 'Слов: {{count}} из {{most}}',
} satisfies Translation<typeof english>;

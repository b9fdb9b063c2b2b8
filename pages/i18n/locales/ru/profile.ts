import type { Translation } from '../../catalogues/catalogue.ts';
import type { profile as english } from '../en/profile.ts';

export const profile = {
  'accessibility.cover': 'Обложка профиля: {{name}}',
  'accessibility.namedProfile': 'Профиль: {{name}}',
  'accessibility.openActivity': 'Открыть «{{title}}»',
  'camera.changePhoto': 'Сменить фото профиля',
  'card.blocked': 'Этот человек в блокировке. Ты не видишь, что он пишет.',
  'card.memberSince': 'На Corvela с {{date}}',
  'friend.accept': 'Принять заявку',
  'friend.cancel': 'Отменить заявку',
  'friend.decline': 'Отклонить заявку',
  'friend.removeBody': 'Чтобы снова подружиться, кому-то из вас нужно отправить новую заявку.',
  'friend.removeTitle': 'Удалить из друзей: {{name}}?',
  'popover.preview': 'Кратко о профиле: {{name}}',
  'popover.status': '{{name}}: {{status}}',
  'search.everybody': 'Люди на Corvela',
} satisfies Translation<typeof english>;

import type { Translation } from '../../catalogues/catalogue.ts';
import type { profile as english } from '../en/profile.ts';

export const profile = {
  'accessibility.cover': 'Обложка профиля: {{name}}',
  'accessibility.namedProfile': 'Профиль: {{name}}',
  'accessibility.openActivity': 'Открыть «{{title}}»',
  'camera.changePhoto': 'Сменить фото профиля',
  'popover.preview': 'Кратко о профиле: {{name}}',
  'popover.status': '{{name}}: {{status}}',
} satisfies Translation<typeof english>;

import type { Translation } from '../../catalogues/catalogue.ts';
import type { profile as english } from '../en/profile.ts';

export const profile = {
  'accessibility.cover': '{{name}} kapak fotoğrafı',
  'accessibility.namedProfile': '{{name}} profili',
  'accessibility.openActivity': 'Aç: {{title}}',
  'camera.changePhoto': 'Profil fotoğrafını değiştir',
  'popover.preview': '{{name}} profil önizlemesi',
  'popover.status': '{{name}}: {{status}}',
} satisfies Translation<typeof english>;

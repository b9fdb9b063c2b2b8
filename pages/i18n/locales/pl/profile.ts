import type { Translation } from '../../catalogues/catalogue.ts';
import type { profile as english } from '../en/profile.ts';

export const profile = {
  'accessibility.cover': 'Zdjęcie w tle: {{name}}',
  'accessibility.namedProfile': 'Profil: {{name}}',
  'accessibility.openActivity': 'Otwórz: {{title}}',
  'camera.changePhoto': 'Zmień zdjęcie profilowe',
  'popover.preview': 'Podgląd profilu: {{name}}',
  'popover.status': '{{name}}: {{status}}',
} satisfies Translation<typeof english>;

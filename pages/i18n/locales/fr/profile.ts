import type { Translation } from '../../catalogues/catalogue.ts';
import type { profile as english } from '../en/profile.ts';

export const profile = {
  'accessibility.cover': 'Photo de couverture de {{name}}',
  'accessibility.namedProfile': 'Profil de {{name}}',
  'accessibility.openActivity': 'Ouvrir {{title}}',
  'camera.changePhoto': 'Changer la photo de profil',
  'popover.preview': 'Aperçu du profil de {{name}}',
  'popover.status': '{{name}} : {{status}}',
} satisfies Translation<typeof english>;

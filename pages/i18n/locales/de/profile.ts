import type { Translation } from '../../catalogues/catalogue.ts';
import type { profile as english } from '../en/profile.ts';

export const profile = {
  'accessibility.cover': 'Titelbild von {{name}}',
  'accessibility.namedProfile': 'Profil von {{name}}',
  'accessibility.openActivity': '{{title}} öffnen',
  'camera.changePhoto': 'Profilfoto ändern',
  'popover.preview': 'Profilvorschau von {{name}}',
  'popover.status': '{{name}}: {{status}}',
} satisfies Translation<typeof english>;

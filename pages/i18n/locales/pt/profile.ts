import type { Translation } from '../../catalogues/catalogue.ts';
import type { profile as english } from '../en/profile.ts';

export const profile = {
  'accessibility.cover': 'Foto de capa de {{name}}',
  'accessibility.namedProfile': 'Perfil de {{name}}',
  'accessibility.openActivity': 'Abrir {{title}}',
  'camera.changePhoto': 'Mudar foto de perfil',
  'popover.preview': 'Pré-visualização do perfil de {{name}}',
  'popover.status': '{{name}}: {{status}}',
} satisfies Translation<typeof english>;

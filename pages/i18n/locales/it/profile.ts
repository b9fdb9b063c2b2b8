import type { Translation } from '../../catalogues/catalogue.ts';
import type { profile as english } from '../en/profile.ts';

export const profile = {
  'accessibility.cover': 'Immagine di copertina di {{name}}',
  'accessibility.namedProfile': 'Profilo di {{name}}',
  'accessibility.openActivity': 'Apri {{title}}',
  'camera.changePhoto': 'Cambia foto del profilo',
  'popover.preview': 'Anteprima del profilo di {{name}}',
  'popover.status': '{{name}}: {{status}}',
} satisfies Translation<typeof english>;

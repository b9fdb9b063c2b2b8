import type { Translation } from '../../catalogues/catalogue.ts';
import type { profile as english } from '../en/profile.ts';

export const profile = {
  'accessibility.cover': 'Omslagfoto van {{name}}',
  'accessibility.namedProfile': 'Profiel van {{name}}',
  'accessibility.openActivity': '{{title}} openen',
  'camera.changePhoto': 'Profielfoto wijzigen',
  'popover.preview': 'Profielvoorbeeld van {{name}}',
  'popover.status': '{{name}}: {{status}}',
} satisfies Translation<typeof english>;

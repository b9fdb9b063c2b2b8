import type { Translation } from '../../catalogues/catalogue.ts';
import type { profile as english } from '../en/profile.ts';

export const profile = {
  'accessibility.cover': 'Zdjęcie w tle: {{name}}',
  'accessibility.namedProfile': 'Profil: {{name}}',
  'accessibility.openActivity': 'Otwórz: {{title}}',
  'camera.changePhoto': 'Zmień zdjęcie profilowe',
  'card.blocked': 'Ta osoba jest zablokowana. Nie widzisz, co pisze.',
  'card.memberSince': 'Na Corvela od {{date}}',
  'friend.accept': 'Przyjmij zaproszenie',
  'friend.cancel': 'Anuluj zaproszenie',
  'friend.decline': 'Odrzuć zaproszenie',
  'friend.removeBody': 'Aby wrócić do znajomych, ktoś z was musi wysłać nowe zaproszenie.',
  'friend.removeTitle': 'Usunąć ze znajomych: {{name}}?',
  'popover.preview': 'Podgląd profilu: {{name}}',
  'popover.status': '{{name}}: {{status}}',
  'search.everybody': 'Ludzie na Corvela',
} satisfies Translation<typeof english>;

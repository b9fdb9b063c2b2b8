import type { Translation } from '../../catalogues/catalogue.ts';
import type { profile as english } from '../en/profile.ts';

export const profile = {
  'accessibility.cover': 'Titelbild von {{name}}',
  'accessibility.namedProfile': 'Profil von {{name}}',
  'accessibility.openActivity': '{{title}} öffnen',
  'camera.changePhoto': 'Profilfoto ändern',
  'card.blocked': 'Diese Person ist blockiert. Was sie schreibt, siehst du nicht.',
  'card.memberSince': 'Auf Corvela seit dem {{date}}',
  'friend.accept': 'Anfrage annehmen',
  'friend.cancel': 'Anfrage zurückziehen',
  'friend.decline': 'Anfrage ablehnen',
  'friend.removeBody': 'Um wieder befreundet zu sein, muss jemand von euch neu anfragen.',
  'friend.removeTitle': 'Freundschaft mit {{name}} beenden?',
  'popover.preview': 'Profilvorschau von {{name}}',
  'popover.status': '{{name}}: {{status}}',
  'search.everybody': 'Leute auf Corvela',
} satisfies Translation<typeof english>;

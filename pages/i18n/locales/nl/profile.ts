import type { Translation } from '../../catalogues/catalogue.ts';
import type { profile as english } from '../en/profile.ts';

export const profile = {
  'accessibility.cover': 'Omslagfoto van {{name}}',
  'accessibility.namedProfile': 'Profiel van {{name}}',
  'accessibility.openActivity': '{{title}} openen',
  'camera.changePhoto': 'Profielfoto wijzigen',
  'card.blocked': 'Deze persoon is geblokkeerd. Je ziet niet wat die schrijft.',
  'card.memberSince': 'Op Corvela sinds {{date}}',
  'friend.accept': 'Verzoek accepteren',
  'friend.cancel': 'Verzoek annuleren',
  'friend.decline': 'Verzoek weigeren',
  'friend.removeBody': 'Om weer vrienden te worden, moet een van jullie een nieuw verzoek sturen.',
  'friend.removeTitle': '{{name}} uit je vrienden verwijderen?',
  'popover.preview': 'Profielvoorbeeld van {{name}}',
  'popover.status': '{{name}}: {{status}}',
  'search.everybody': 'Mensen op Corvela',
} satisfies Translation<typeof english>;

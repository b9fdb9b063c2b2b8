import type { Translation } from '../../catalogues/catalogue.ts';
import type { profile as english } from '../en/profile.ts';

export const profile = {
  'accessibility.cover': 'Photo de couverture de {{name}}',
  'accessibility.namedProfile': 'Profil de {{name}}',
  'accessibility.openActivity': 'Ouvrir {{title}}',
  'camera.changePhoto': 'Changer la photo de profil',
  'card.blocked': 'Cette personne est bloquée. Tu ne vois pas ce qu’elle écrit.',
  'card.memberSince': 'Sur Corvela depuis le {{date}}',
  'friend.accept': 'Accepter la demande',
  'friend.cancel': 'Annuler la demande',
  'friend.decline': 'Refuser la demande',
  'friend.removeBody': 'Pour redevenir amis, l’un de vous devra refaire une demande.',
  'friend.removeTitle': 'Retirer {{name}} de tes amis ?',
  'popover.preview': 'Aperçu du profil de {{name}}',
  'popover.status': '{{name}} : {{status}}',
  'search.everybody': 'Sur Corvela',
} satisfies Translation<typeof english>;

import type { Translation } from '../../catalogues/catalogue.ts';
import type { businessCommunity as english } from '../en/businessCommunity.ts';

export const businessCommunity = {
  'action.join': 'Rejoindre la communauté',
  'action.none': 'Indisponible pour le moment',
  'action.open': 'Ouvrir la communauté',
  'action.pending': 'Demande envoyée',
  'action.request': 'Demander à rejoindre',
  'kind.podcast': 'Communauté de podcast',
  'kind.radio': 'Communauté radio',
  'kind.text': 'Participe à la conversation et partage tes idées.',
  title: 'Communauté de l’entreprise',
} satisfies Translation<typeof english>;

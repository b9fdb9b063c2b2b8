import type { Translation } from '../../catalogues/catalogue.ts';
import type { businessCommunity as english } from '../en/businessCommunity.ts';

export const businessCommunity = {
  'action.join': 'Beitreten',
  'action.none': 'Gerade nicht möglich',
  'action.open': 'Community öffnen',
  'action.pending': 'Anfrage gesendet',
  'action.request': 'Beitritt anfragen',
  'kind.podcast': 'Podcast-Community',
  'kind.radio': 'Radio-Community',
  'kind.text': 'Rede mit und teile Ideen.',
  title: 'Community des Unternehmens',
} satisfies Translation<typeof english>;

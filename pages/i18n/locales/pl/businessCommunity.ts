import type { Translation } from '../../catalogues/catalogue.ts';
import type { businessCommunity as english } from '../en/businessCommunity.ts';

export const businessCommunity = {
  'action.join': 'Dołącz do społeczności',
  'action.none': 'Obecnie niedostępne',
  'action.open': 'Otwórz społeczność',
  'action.pending': 'Prośba wysłana',
  'action.request': 'Poproś o dołączenie',
  'kind.podcast': 'Społeczność podcastu',
  'kind.radio': 'Społeczność radiowa',
  'kind.text': 'Włącz się w rozmowę i dziel się pomysłami.',
  title: 'Społeczność firmy',
} satisfies Translation<typeof english>;

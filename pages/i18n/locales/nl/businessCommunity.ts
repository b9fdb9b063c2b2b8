import type { Translation } from '../../catalogues/catalogue.ts';
import type { businessCommunity as english } from '../en/businessCommunity.ts';

export const businessCommunity = {
  'action.join': 'Lid worden',
  'action.none': 'Nu niet mogelijk',
  'action.open': 'Community openen',
  'action.pending': 'Verzoek verstuurd',
  'action.request': 'Vragen om lid te worden',
  'kind.podcast': 'Podcastcommunity',
  'kind.radio': 'Radiocommunity',
  'kind.text': 'Praat mee en deel ideeën.',
  title: 'Community van het bedrijf',
} satisfies Translation<typeof english>;

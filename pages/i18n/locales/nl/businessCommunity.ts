import type { Translation } from '../../catalogues/catalogue.ts';
import type { businessCommunity as english } from '../en/businessCommunity.ts';

export const businessCommunity = {
  'action.join': 'Lid worden',
  'action.none': 'Nu niet mogelijk',
  'action.open': 'Community openen',
  'action.pending': 'Verzoek verstuurd',
  'action.request': 'Vragen om lid te worden',
  'choose.none': 'Geen community',
  'choose.verb': 'Kies een community',
  'choosing.COMMON_CONTROL_REQUIRED': 'Je kunt alleen een community kiezen die van jou is.',
  'choosing.ORGANIZATION_OWNER_REQUIRED': 'Alleen de eigenaar van een bedrijf kiest de community.',
  'choosing.VERSION_CONFLICT': 'Iemand heeft dit intussen veranderd. Kijk nog eens.',
  'kind.podcast': 'Podcastcommunity',
  'kind.radio': 'Radiocommunity',
  'kind.text': 'Praat mee en deel ideeën.',
  pending: 'Je verzoek is verstuurd en wacht op beoordeling door de beheerders van de community.',
  reload: 'Community opnieuw laden',
  title: 'Community van het bedrijf',
  unavailable: 'De community is even niet beschikbaar. Probeer het opnieuw.',
} satisfies Translation<typeof english>;

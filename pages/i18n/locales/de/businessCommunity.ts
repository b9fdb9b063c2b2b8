import type { Translation } from '../../catalogues/catalogue.ts';
import type { businessCommunity as english } from '../en/businessCommunity.ts';

export const businessCommunity = {
  'action.join': 'Beitreten',
  'action.none': 'Gerade nicht möglich',
  'action.open': 'Community öffnen',
  'action.pending': 'Anfrage gesendet',
  'action.request': 'Beitritt anfragen',
  'choose.none': 'Keine Community',
  'choose.verb': 'Community wählen',
  'choosing.COMMON_CONTROL_REQUIRED': 'Du kannst nur eine Community wählen, die dir gehört.',
  'choosing.ORGANIZATION_OWNER_REQUIRED': 'Nur wem das Unternehmen gehört, wählt seine Community.',
  'choosing.VERSION_CONFLICT': 'Jemand hat das inzwischen geändert. Sieh noch einmal nach.',
  'kind.podcast': 'Podcast-Community',
  'kind.radio': 'Radio-Community',
  'kind.text': 'Rede mit und teile Ideen.',
  pending: 'Deine Anfrage ist gesendet und wartet darauf, dass die Community-Leitung sie prüft.',
  reload: 'Community neu laden',
  title: 'Community des Unternehmens',
  unavailable: 'Die Community ist gerade nicht erreichbar. Versuch es noch einmal.',
} satisfies Translation<typeof english>;

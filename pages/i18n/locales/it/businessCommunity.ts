/*
 * Gives the Italian texts for a company's community: entering it, asking to enter, and choosing
 * which community belongs to the company. Type-only imports tie the object to its English
 * counterpart without loading it.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { businessCommunity as english } from '../en/businessCommunity.ts';

/**
 * action.join is for direct entry and action.request for entry that needs approval, so they must
 * stay distinct. action.pending is the short form of the waiting state, while pending is the full
 * sentence. VERSION_CONFLICT asks the reader to look again, because someone else changed the
 * choice in the meantime.
 */
export const businessCommunity = {
  'action.join': 'Entra nella community',
  'action.none': 'Non disponibile ora',
  'action.open': 'Apri la community',
  'action.pending': 'Richiesta inviata',
  'action.request': 'Chiedi di entrare',
  'choose.none': 'Nessuna community',
  'choose.verb': 'Scegli una community',
  'choosing.COMMON_CONTROL_REQUIRED': 'Puoi scegliere solo una community tua.',
  'choosing.ORGANIZATION_OWNER_REQUIRED': 'Solo chi possiede un’azienda ne sceglie la community.',
  'choosing.VERSION_CONFLICT': 'Qualcuno l’ha cambiata nel frattempo. Dai un’altra occhiata.',
  'kind.podcast': 'Community podcast',
  'kind.radio': 'Community radio',
  'kind.text': 'Partecipa alla conversazione e condividi idee.',
  pending: 'La tua richiesta è stata inviata e attende che la esaminino gli amministratori della community.',
  reload: 'Ricarica la community',
  title: 'Community dell’azienda',
  unavailable: 'La community non è disponibile al momento. Riprova.',
} satisfies Translation<typeof english>;

/*
 * Holds the French texts for the administration panel and its queue of verification requests. The
 * two groups share one flat object and are told apart by the prefixes panel and verificationQueue.
 * The English import serves only as a type for the check at the end of the object and leaves no
 * trace at run time.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { admin as english } from '../en/admin.ts';

/**
 * The queue has separate texts for separate outcomes: restricted for a person without access,
 * loadFailed when requests cannot be fetched, empty when there are none, and saveFailed when a
 * decision was not stored. Keep them distinct, or a failure could read like an empty queue. The
 * minimum of 10 characters in decisionReason is plain text; nothing in this object enforces it, so
 * it has to be edited by hand if the limit changes.
 */
export const admin = {
  'panel.checkingAccess': 'Vérification de l’accès…',
  'panel.name': 'Panneau d’administration',
  'panel.open': 'Ouvrir le panneau d’administration',
  'panel.openTitle': 'Ouvrir le centre des opérations',
  'panel.operationsCenter': 'Centre des opérations',
  'verificationQueue.decisionReason': 'Motif interne de la décision (au moins 10 caractères)',
  'verificationQueue.empty': 'Aucune demande en attente.',
  'verificationQueue.loadFailed': 'Impossible de charger les demandes de vérification.',
  'verificationQueue.loading': 'Chargement des demandes…',
  'verificationQueue.noReason': 'Aucun motif indiqué',
  'verificationQueue.private': 'Seules les personnes chargées de l’examen voient ces demandes.',
  'verificationQueue.reject': 'Refuser la demande',
  'verificationQueue.restricted': 'Tu n’as pas accès aux demandes de vérification.',
  'verificationQueue.saved': 'Décision enregistrée',
  'verificationQueue.saveFailed': 'Impossible d’enregistrer la décision.',
  'verificationQueue.title': 'Demandes de vérification',
} satisfies Translation<typeof english>;

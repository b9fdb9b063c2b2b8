/*
 * Holds the French texts for the community tied to a company: the possible actions for a visitor,
 * the company's choice of a community, and the reasons a choice is refused. A visitor's situation
 * maps to one wording in the action group, from joining directly to asking, waiting or opening. As
 * in the sibling locale modules, English enters only as a compile-time type.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { businessCommunity as english } from '../en/businessCommunity.ts';

/**
 * Keys with a dot need quotes, while single words such as pending are valid identifiers and go
 * without. action.pending is the short label of a request already sent, and the top-level pending
 * is the full sentence for the same state, so reword them together. Under kind, podcast and radio
 * are labels but text is an inviting sentence, so the three do not fit interchangeably into a
 * space meant for a short name. choosing.VERSION_CONFLICT tells the reader to look again, because
 * someone else changed the choice in the meantime.
 */
export const businessCommunity = {
  'action.join': 'Rejoindre la communauté',
  'action.none': 'Indisponible pour le moment',
  'action.open': 'Ouvrir la communauté',
  'action.pending': 'Demande envoyée',
  'action.request': 'Demander à rejoindre',
  'choose.none': 'Aucune communauté',
  'choose.verb': 'Choisir une communauté',
  'choosing.COMMON_CONTROL_REQUIRED': 'Tu peux seulement choisir une communauté qui t’appartient.',
  'choosing.ORGANIZATION_OWNER_REQUIRED': 'Seul le propriétaire d’une entreprise choisit sa communauté.',
  'choosing.VERSION_CONFLICT': 'Quelqu’un a changé ça entre-temps. Regarde à nouveau.',
  'kind.podcast': 'Communauté podcast',
  'kind.radio': 'Communauté radio',
  'kind.text': 'Participe à la conversation et partage tes idées.',
  pending: 'Ta demande est envoyée et attend d’être examinée par l’équipe de la communauté.',
  reload: 'Recharger la communauté',
  title: 'Communauté de l’entreprise',
  unavailable: 'La communauté est momentanément indisponible. Réessaie.',
} satisfies Translation<typeof english>;

import type { Translation } from '../../../catalogues/catalogue.ts';
import type { supportHub as english } from '../../en/late/supportHub.ts';

export const supportHub = {
  actions: 'Plus d’actions',
  aria: 'À propos de ZERRIK',
  back: 'Découvrir',
  delete: 'Supprimer le mot',
  'delete.body': 'Il disparaît du mur de ZERRIK.',
  'delete.title': 'Retirer ton mot ?',
  edit: 'Modifier ton mot',
  empty: 'Laisse le premier mot pour ZERRIK.',
  lede: 'Suis la création de ZERRIK et laisse quelques mots à l’équipe.',
  more: 'En voir plus',
  notes: 'Mots de soutien',
  order: 'Ordre',
  'order.newest': 'Plus récents',
  'order.oldest': 'Plus anciens',
  project: 'Projet',
  report: 'Signaler',
  reported: 'Merci. Nous allons regarder.',
  save: 'Enregistrer',
  sign: 'Signer',
  write: 'Laisser un mot',
  'write.hint': 'Tout le monde peut le lire, avec ton nom.',
  'write.label': 'Ton mot pour ZERRIK',
  'write.words': 'Mots : {{count}} sur {{most}}',
} satisfies Translation<typeof english>;

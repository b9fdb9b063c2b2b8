import type { Translation } from '../../../catalogues/catalogue.ts';
import type { supportHub as english } from '../../en/late/supportHub.ts';

export const supportHub = {
  actions: 'Weitere Aktionen',
  aria: 'Über ZERRIK',
  back: 'Entdecken',
  delete: 'Notiz löschen',
  'delete.body': 'Sie verschwindet von der ZERRIK-Wand.',
  'delete.title': 'Notiz entfernen?',
  edit: 'Notiz bearbeiten',
  empty: 'Schreib die erste Notiz für ZERRIK.',
  lede: 'Sieh zu, wie ZERRIK entsteht, und lass denen, die es machen, ein paar Worte da.',
  more: 'Mehr laden',
  notes: 'Notizen von allen',
  order: 'Reihenfolge',
  'order.newest': 'Neueste',
  'order.oldest': 'Älteste',
  project: 'Projekt',
  report: 'Melden',
  reported: 'Danke. Wir sehen es uns an.',
  save: 'Speichern',
  sign: 'Unterschreiben',
  write: 'Notiz schreiben',
  'write.hint': 'Alle können sie lesen, mit deinem Namen.',
  'write.label': 'Deine Notiz für ZERRIK',
  'write.words': 'Wörter: {{count}} von {{most}}',
} satisfies Translation<typeof english>;

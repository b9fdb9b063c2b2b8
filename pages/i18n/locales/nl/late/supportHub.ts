import type { Translation } from '../../../catalogues/catalogue.ts';
import type { supportHub as english } from '../../en/late/supportHub.ts';

export const supportHub = {
  actions: 'Meer acties',
  aria: 'Over ZERRIK',
  back: 'Ontdekken',
  delete: 'Briefje verwijderen',
  'delete.body': 'Het verdwijnt van de muur van ZERRIK.',
  'delete.title': 'Je briefje weghalen?',
  edit: 'Je briefje bewerken',
  empty: 'Laat het eerste briefje achter voor ZERRIK.',
  lede: 'Volg hoe ZERRIK vorm krijgt en laat een paar woorden achter voor de makers.',
  more: 'Meer laden',
  notes: 'Briefjes',
  order: 'Volgorde',
  'order.newest': 'Nieuwste',
  'order.oldest': 'Oudste',
  project: 'Project',
  report: 'Melden',
  reported: 'Bedankt. We kijken ernaar.',
  save: 'Opslaan',
  sign: 'Ondertekenen',
  write: 'Briefje schrijven',
  'write.hint': 'Iedereen kan het lezen, met je naam erbij.',
  'write.label': 'Je briefje voor ZERRIK',
  'write.words': 'Woorden: {{count}} van {{most}}',
} satisfies Translation<typeof english>;

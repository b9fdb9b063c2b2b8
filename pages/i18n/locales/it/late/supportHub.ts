/*
 * Supplies the Italian texts for a public board of support notes: writing, editing, sorting,
 * reporting and deleting them.
 */
import type { Translation } from '../../../catalogues/catalogue.ts';
import type { supportHub as english } from '../../en/late/supportHub.ts';

/**
 * The keys are flat, which lets delete hold a string while 'delete.body' exists beside it; nesting
 * them would make the two clash. The same goes for order and write. With count 12 and most 50,
 * write.words reads "Parole: 12 di 50", a form that also suits a count of 1.
 */
export const supportHub = {
  actions: 'Altre azioni',
  aria: 'Su ZERRIK',
  back: 'Scopri',
  delete: 'Elimina la nota',
  'delete.body': 'Scompare dalla bacheca di ZERRIK.',
  'delete.title': 'Togliere la tua nota?',
  edit: 'Modifica la tua nota',
  empty: 'Lascia la prima nota per ZERRIK.',
  lede: 'Segui ZERRIK mentre prende forma e lascia qualche parola a chi lo crea.',
  more: 'Mostra altro',
  notes: 'Note di sostegno',
  order: 'Ordine',
  'order.newest': 'Più recenti',
  'order.oldest': 'Meno recenti',
  project: 'Progetto',
  report: 'Segnala',
  reported: 'Grazie. Daremo un’occhiata.',
  save: 'Salva',
  sign: 'Firma',
  write: 'Lascia una nota',
  'write.hint': 'Tutti possono leggerla, con il tuo nome.',
  'write.label': 'La tua nota per ZERRIK',
  'write.words': 'Parole: {{count}} di {{most}}',
} satisfies Translation<typeof english>;

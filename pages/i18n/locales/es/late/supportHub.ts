/*
 * Words a project page in Spanish where people leave, edit, sort, report and delete short public
 * notes of support. The English type checks it at compile time.
 */
import type { Translation } from '../../../catalogues/catalogue.ts';
import type { supportHub as english } from '../../en/late/supportHub.ts';

/**
 * A plain key and dotted keys beside it, such as delete and 'delete.body', are independent
 * entries, not parent and child. With count 12 and most 100, the word counter reads "Palabras: 12
 * de 100".
 */
export const supportHub = {
  actions: 'Más acciones',
  aria: 'Sobre ZERRIK',
  back: 'Descubrir',
  delete: 'Eliminar la nota',
  'delete.body': 'Desaparecerá del muro de ZERRIK.',
  'delete.title': '¿Quitar tu nota?',
  edit: 'Editar tu nota',
  empty: 'Deja la primera nota para ZERRIK.',
  lede: 'Sigue cómo va tomando forma ZERRIK y deja unas palabras a quienes lo hacen.',
  more: 'Ver más',
  notes: 'Notas de apoyo',
  order: 'Orden',
  'order.newest': 'Más nuevas',
  'order.oldest': 'Más antiguas',
  project: 'Proyecto',
  report: 'Denunciar',
  reported: 'Gracias. Le echaremos un vistazo.',
  save: 'Guardar',
  sign: 'Firmar',
  write: 'Dejar una nota',
  'write.hint': 'Todo el mundo puede leerla, con tu nombre.',
  'write.label': 'Tu nota para ZERRIK',
  'write.words': 'Palabras: {{count}} de {{most}}',
} satisfies Translation<typeof english>;

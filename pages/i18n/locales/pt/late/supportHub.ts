import type { Translation } from '../../../catalogues/catalogue.ts';
import type { supportHub as english } from '../../en/late/supportHub.ts';

export const supportHub = {
  actions: 'Mais ações',
  aria: 'Sobre ZERRIK',
  back: 'Descobrir',
  delete: 'Eliminar a nota',
  'delete.body': 'Desaparece do mural do ZERRIK.',
  'delete.title': 'Remover a tua nota?',
  edit: 'Editar a tua nota',
  empty: 'Deixa a primeira nota para o ZERRIK.',
  lede: 'Acompanha como o ZERRIK ganha forma e deixa umas palavras a quem o faz.',
  more: 'Ver mais',
  notes: 'Notas de apoio',
  order: 'Ordem',
  'order.newest': 'Mais recentes',
  'order.oldest': 'Mais antigas',
  project: 'Projeto',
  report: 'Denunciar',
  reported: 'Obrigado. Vamos ver.',
  save: 'Guardar',
  sign: 'Assinar',
  write: 'Deixar uma nota',
  'write.hint': 'Toda a gente a pode ler, com o teu nome.',
  'write.label': 'A tua nota para o ZERRIK',
  'write.words': 'Palavras: {{count}} de {{most}}',
} satisfies Translation<typeof english>;

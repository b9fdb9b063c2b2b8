import type { Translation } from '../../../catalogues/catalogue.ts';
import type { supportHub as english } from '../../en/late/supportHub.ts';

export const supportHub = {
  actions: 'Więcej działań',
  aria: 'O projekcie ZERRIK',
  back: 'Odkrywaj',
  delete: 'Usuń notatkę',
  'delete.body': 'Zniknie ze ściany ZERRIK.',
  'delete.title': 'Usunąć twoją notatkę?',
  edit: 'Edytuj notatkę',
  empty: 'Zostaw pierwszą notatkę dla ZERRIK.',
  lede: 'Zobacz, jak powstaje ZERRIK, i zostaw kilka słów jego twórcom.',
  more: 'Pokaż więcej',
  notes: 'Słowa wsparcia',
  order: 'Kolejność',
  'order.newest': 'Najnowsze',
  'order.oldest': 'Najstarsze',
  project: 'Projekt',
  report: 'Zgłoś',
  reported: 'Dzięki. Przyjrzymy się temu.',
  save: 'Zapisz',
  sign: 'Podpisz',
  write: 'Zostaw notatkę',
  'write.hint': 'Każdy może ją przeczytać, z twoim imieniem.',
  'write.label': 'Twoja notatka dla ZERRIK',
  'write.words': 'Słowa: {{count}} z {{most}}',
} satisfies Translation<typeof english>;

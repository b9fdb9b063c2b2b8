import type { Translation } from '../../catalogues/catalogue.ts';
import type { questions as english } from '../en/questions.ts';

export const questions = {
  answer: 'Odpowiedź Twojej firmy',
  answers: 'Wszystkie odpowiedzi: {{count}}',
  'confirm.body': 'Ta odpowiedź pojawi się pod pytaniem w imieniu Twojej firmy.',
  'confirm.keep': 'Edytuj dalej',
  'confirm.title': 'Opublikować tę odpowiedź?',
  'confirm.verb': 'Opublikuj odpowiedź',
  empty: 'Na tej liście nie ma pytań.',
  filter: 'Pokaż',
  next: 'Następne pytania',
  older: 'Pytanie dotyczy wcześniejszej wersji produktu',
  open: 'Odpowiedz',
  product: 'Abrir o produto',
  publish: 'Opublikuj odpowiedź firmy',
  'state.all': 'Wszystkie pytania',
  'state.answered': 'Firma odpowiedziała',
  'state.unanswered': 'Czeka na odpowiedź firmy',
  title: 'Pytania o produkty',
  variant: 'Pytanie dotyczy konkretnego wariantu',
} satisfies Translation<typeof english>;

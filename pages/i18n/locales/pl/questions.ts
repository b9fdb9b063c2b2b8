import type { Translation } from '../../catalogues/catalogue.ts';
import type { questions as english } from '../en/questions.ts';

export const questions = {
  answer: 'Odpowiedź Twojej firmy',
  answers: 'Wszystkie odpowiedzi: {{count}}',
  businessAnswers: 'Odpowiedzi firmy: {{count}}',
  'confirm.body': 'Ta odpowiedź pojawi się pod pytaniem w imieniu Twojej firmy.',
  'confirm.keep': 'Edytuj dalej',
  'confirm.title': 'Opublikować tę odpowiedź?',
  'confirm.verb': 'Opublikuj odpowiedź',
  empty: 'Na tej liście nie ma pytań.',
  filter: 'Pokaż',
  help: 'Twoja odpowiedź zostanie opublikowana publicznie w imieniu firmy.',
  'inboxRefusal.INVALID_RESPONSE': 'Nie udało się wczytać informacji. Możesz spróbować ponownie.',
  'inboxRefusal.PERMISSION_DENIED':
    'Nie udało się potwierdzić Twojego uprawnienia do odpowiadania w imieniu tej firmy.',
  list: 'Otrzymane pytania',
  next: 'Następne pytania',
  older: 'Pytanie dotyczy wcześniejszej wersji produktu',
  open: 'Odpowiedz',
  pageCount: 'Pytania na tej stronie',
  placeholder: 'Napisz jasną odpowiedź na podstawie informacji o produkcie…',
  product: 'Otwórz produkt',
  publish: 'Opublikuj odpowiedź firmy',
  recorded: 'Odpowiedź jest opublikowana.',
  'state.all': 'Wszystkie pytania',
  'state.answered': 'Firma odpowiedziała',
  'state.unanswered': 'Czeka na odpowiedź firmy',
  title: 'Pytania o produkty',
  variant: 'Pytanie dotyczy konkretnego wariantu',
} satisfies Translation<typeof english>;

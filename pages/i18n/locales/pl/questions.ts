import type { Translation } from '../../catalogues/catalogue.ts';
import type { questions as english } from '../en/questions.ts';

export const questions = {
  answer: 'Odpowiedź Twojej firmy',
  answers: 'Wszystkie odpowiedzi: {{count}}',
  businessAnswers: 'Respostas da empresa: {{count}}',
  'confirm.body': 'Ta odpowiedź pojawi się pod pytaniem w imieniu Twojej firmy.',
  'confirm.keep': 'Edytuj dalej',
  'confirm.title': 'Opublikować tę odpowiedź?',
  'confirm.verb': 'Opublikuj odpowiedź',
  empty: 'Na tej liście nie ma pytań.',
  filter: 'Pokaż',
  help: 'A tua resposta é publicada publicamente em nome da empresa.',
  'inboxRefusal.PERMISSION_DENIED':
    'Nie udało się potwierdzić Twojego uprawnienia do odpowiadania w imieniu tej firmy.',
  next: 'Następne pytania',
  older: 'Pytanie dotyczy wcześniejszej wersji produktu',
  open: 'Odpowiedz',
  placeholder: 'Escreve uma resposta clara com base na informação do produto…',
  product: 'Abrir o produto',
  publish: 'Opublikuj odpowiedź firmy',
  'state.all': 'Wszystkie pytania',
  'state.answered': 'Firma odpowiedziała',
  'state.unanswered': 'Czeka na odpowiedź firmy',
  title: 'Pytania o produkty',
  variant: 'Pytanie dotyczy konkretnego wariantu',
} satisfies Translation<typeof english>;

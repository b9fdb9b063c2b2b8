import type { Translation } from '../../catalogues/catalogue.ts';
import type { questions as english } from '../en/questions.ts';

export const questions = {
  answer: 'Antwort deines Unternehmens',
  answers: 'Alle Antworten: {{count}}',
  businessAnswers: 'Antworten des Unternehmens: {{count}}',
  'confirm.body': 'Die Antwort erscheint im Namen deines Unternehmens unter der Frage.',
  'confirm.keep': 'Weiter bearbeiten',
  'confirm.title': 'Diese Antwort veröffentlichen?',
  'confirm.verb': 'Antwort veröffentlichen',
  empty: 'In dieser Liste sind keine Fragen.',
  filter: 'Anzeigen',
  help: 'Deine Antwort wird im Namen des Unternehmens öffentlich veröffentlicht.',
  'inboxRefusal.OTHER': 'Das konnte nicht geladen werden. Du kannst es noch einmal versuchen.',
  'inboxRefusal.PERMISSION_DENIED':
    'Deine Berechtigung, für dieses Unternehmen zu antworten, konnte nicht bestätigt werden.',
  intro: 'Hier findest du Fragen zu deinen Produkten und antwortest als Unternehmen.',
  list: 'Eingegangene Fragen',
  next: 'Weitere Fragen',
  older: 'Zu einem früheren Stand des Produkts gefragt',
  open: 'Antworten',
  pageCount: 'Fragen auf dieser Seite',
  placeholder: 'Schreibe eine klare Antwort anhand der Produktangaben …',
  product: 'Produkt öffnen',
  publish: 'Antwort veröffentlichen',
  recorded: 'Deine Antwort ist veröffentlicht.',
  retry: 'Dieselbe Antwort noch einmal',
  'state.all': 'Alle Fragen',
  'state.answered': 'Vom Unternehmen beantwortet',
  'state.settled': 'Wartet nicht mehr auf das Unternehmen',
  'state.unanswered': 'Wartet auf das Unternehmen',
  title: 'Fragen zu Produkten',
  uncertain:
    'Ob deine Antwort veröffentlicht ist, steht nicht fest. Schick dieselbe noch einmal. Sie bleibt hier, bis das klar ist.',
  variant: 'Zu einer bestimmten Variante gefragt',
} satisfies Translation<typeof english>;

import type { Translation } from '../../catalogues/catalogue.ts';
import type { questions as english } from '../en/questions.ts';

export const questions = {
  answer: 'Het antwoord van je bedrijf',
  answers: 'Alle antwoorden: {{count}}',
  businessAnswers: 'Antwoorden van het bedrijf: {{count}}',
  'confirm.body': 'Dit antwoord verschijnt onder de vraag namens je bedrijf.',
  'confirm.keep': 'Verder bewerken',
  'confirm.title': 'Dit antwoord publiceren?',
  'confirm.verb': 'Antwoord publiceren',
  empty: 'Er staan geen vragen in deze lijst.',
  filter: 'Tonen',
  help: 'Je antwoord wordt openbaar gepubliceerd namens het bedrijf.',
  'inboxRefusal.PERMISSION_DENIED': 'Je recht om namens dit bedrijf te antwoorden kon niet worden gecontroleerd.',
  next: 'Volgende vragen',
  older: 'Gevraagd over een eerdere versie van het product',
  open: 'Antwoorden',
  placeholder: 'Schrijf een duidelijk antwoord op basis van de productinformatie…',
  product: 'Product openen',
  publish: 'Antwoord van het bedrijf publiceren',
  'state.all': 'Alle vragen',
  'state.answered': 'Beantwoord door het bedrijf',
  'state.unanswered': 'Wacht op het bedrijf',
  title: 'Vragen over producten',
  variant: 'Gevraagd over een bepaalde uitvoering',
} satisfies Translation<typeof english>;

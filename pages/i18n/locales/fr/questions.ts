import type { Translation } from '../../catalogues/catalogue.ts';
import type { questions as english } from '../en/questions.ts';

export const questions = {
  answer: 'Ta réponse d’entreprise',
  answers: 'Toutes les réponses : {{count}}',
  businessAnswers: 'Réponses de l’entreprise : {{count}}',
  'confirm.body': 'Cette réponse apparaîtra sous la question au nom de ton entreprise.',
  'confirm.keep': 'Continuer à modifier',
  'confirm.title': 'Publier cette réponse ?',
  'confirm.verb': 'Publier la réponse',
  empty: 'Il n’y a pas de questions dans cette liste.',
  filter: 'Afficher',
  help: 'Ta réponse est publiée publiquement au nom de l’entreprise.',
  'inboxRefusal.PERMISSION_DENIED': 'Votre droit de répondre au nom de cette entreprise n’a pas pu être vérifié.',
  next: 'Questions suivantes',
  older: 'Question posée sur une version précédente du produit',
  open: 'Répondre',
  placeholder: 'Écris une réponse claire, fondée sur les informations du produit…',
  product: 'Ouvrir le produit',
  publish: 'Publier la réponse de l’entreprise',
  'state.all': 'Toutes les questions',
  'state.answered': 'L’entreprise a répondu',
  'state.unanswered': 'En attente de l’entreprise',
  title: 'Questions sur les produits',
  variant: 'Question posée sur une option précise du produit',
} satisfies Translation<typeof english>;

/*
 * Words the place where a company reads product questions in Spanish, filters them by state and
 * publishes answers in its own name. It is constant data, compared with the English type at
 * compile time.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { questions as english } from '../en/questions.ts';

/**
 * Counts follow a colon so that one wording suits any number: count 1 gives "Todas las respuestas:
 * 1", with no singular form needed. The confirmation and help texts both say that the answer
 * appears publicly in the company's name, which the user should know before publishing.
 */
export const questions = {
  answer: 'La respuesta de tu empresa',
  answers: 'Todas las respuestas: {{count}}',
  businessAnswers: 'Respuestas de la empresa: {{count}}',
  'confirm.body': 'Esta respuesta aparecerá bajo la pregunta en nombre de tu empresa.',
  'confirm.keep': 'Seguir editando',
  'confirm.title': '¿Publicar esta respuesta?',
  'confirm.verb': 'Publicar respuesta',
  empty: 'No hay preguntas en esta lista.',
  filter: 'Mostrar',
  help: 'Tu respuesta se publica públicamente en nombre de la empresa.',
  'inboxRefusal.PERMISSION_DENIED': 'No se ha podido comprobar tu permiso para responder en nombre de este negocio.',
  next: 'Siguientes preguntas',
  older: 'Pregunta sobre una versión anterior del producto',
  open: 'Responder',
  placeholder: 'Escribe una respuesta clara basada en la información del producto…',
  product: 'Abrir el producto',
  publish: 'Publicar respuesta de la empresa',
  'state.all': 'Todas las preguntas',
  'state.answered': 'Respondida por la empresa',
  'state.unanswered': 'Espera a la empresa',
  title: 'Preguntas sobre productos',
  variant: 'Pregunta sobre una opción concreta del producto',
} satisfies Translation<typeof english>;

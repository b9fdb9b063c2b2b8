/**
 * Holds the English text with which a business reads product questions and publishes answers, and
 * adds its type to `English`. The wording follows the flow from list filter to open question,
 * confirmation and result. `recorded` is for a confirmed result, while `uncertain` is for an
 * unknown one: it asks for a retry of the same answer, matching the `retry` label, so the two
 * should keep saying the same thing. With `count` 4, `answers` reads "All answers: 4".
 */
export const questions = {
  answer: 'Your business answer',
  answers: 'All answers: {{count}}',
  businessAnswers: 'Business answers: {{count}}',
  'confirm.body': 'This answer will appear under the selected question on behalf of your business.',
  'confirm.keep': 'Keep editing',
  'confirm.title': 'Publish this answer?',
  'confirm.verb': 'Publish answer',
  empty: 'There are no questions in this list.',
  filter: 'Show',
  help: 'Your answer is published publicly on behalf of the business.',
  'inboxRefusal.OTHER': 'Information could not be loaded. You can try again.',
  'inboxRefusal.PERMISSION_DENIED': 'Your permission to answer for this business could not be verified.',
  intro: 'Track questions about your products and answer as your business.',
  list: 'Incoming questions',
  next: 'Next questions',
  older: 'Asked about an earlier product revision',
  open: 'Open question',
  pageCount: 'Questions on this page',
  placeholder: 'Write a clear answer based on the product information…',
  product: 'Open the product',
  publish: 'Publish business answer',
  recorded: 'The answer operation was confirmed.',
  retry: 'Retry the same answer',
  'state.all': 'All questions',
  'state.answered': 'Answered by the business',
  'state.settled': 'No longer awaiting a business answer',
  'state.unanswered': 'Awaiting a business answer',
  title: 'Product questions',
  uncertain:
    'The answer result has not been confirmed. Retry the same answer. This section stays open until its result is confirmed.',
  variant: 'Asked about a particular product option',
} as const;

/**
 * Takes effect when this file is part of the compilation; without it, `English` has no `questions`
 * member from here.
 */
declare module '../../catalogues/english.ts' {
  interface English {
    readonly questions: typeof questions;
  }
}

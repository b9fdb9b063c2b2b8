import type { Translation } from '../../catalogues/catalogue.ts';
import type { questions as english } from '../en/questions.ts';

export const questions = {
  answer: 'Ответ твоей компании',
  answers: 'Всего ответов: {{count}}',
  businessAnswers: 'Ответы компании: {{count}}',
  'confirm.body': 'Этот ответ появится под вопросом от имени твоей компании.',
  'confirm.keep': 'Продолжить правку',
  'confirm.title': 'Опубликовать этот ответ?',
  'confirm.verb': 'Опубликовать ответ',
  empty: 'В этом списке нет вопросов.',
  filter: 'Показать',
  help: 'Твой ответ будет опубликован для всех от имени компании.',
  'inboxRefusal.PERMISSION_DENIED': 'Не удалось подтвердить ваше право отвечать от имени этой компании.',
  next: 'Следующие вопросы',
  older: 'Вопрос о прежней версии товара',
  open: 'Ответить',
  placeholder: 'Напиши ясный ответ на основе сведений о товаре…',
  product: 'Открыть товар',
  publish: 'Опубликовать ответ компании',
  'state.all': 'Все вопросы',
  'state.answered': 'Компания ответила',
  'state.unanswered': 'Ждёт ответа компании',
  title: 'Вопросы о товарах',
  variant: 'Вопрос о конкретном варианте товара',
} satisfies Translation<typeof english>;

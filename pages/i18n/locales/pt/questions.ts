import type { Translation } from '../../catalogues/catalogue.ts';
import type { questions as english } from '../en/questions.ts';

export const questions = {
  answer: 'A resposta da tua empresa',
  answers: 'Todas as respostas: {{count}}',
  businessAnswers: 'Respostas da empresa: {{count}}',
  'confirm.body': 'Esta resposta vai aparecer por baixo da pergunta em nome da tua empresa.',
  'confirm.keep': 'Continuar a editar',
  'confirm.title': 'Publicar esta resposta?',
  'confirm.verb': 'Publicar resposta',
  empty: 'Não há perguntas nesta lista.',
  filter: 'Mostrar',
  help: 'A tua resposta é publicada publicamente em nome da empresa.',
  'inboxRefusal.PERMISSION_DENIED': 'Não foi possível verificar sua permissão para responder em nome desta empresa.',
  next: 'Perguntas seguintes',
  older: 'Pergunta sobre uma versão anterior do produto',
  open: 'Responder',
  placeholder: 'Escreve uma resposta clara com base na informação do produto…',
  product: 'Abrir o produto',
  publish: 'Publicar resposta da empresa',
  'state.all': 'Todas as perguntas',
  'state.answered': 'Respondida pela empresa',
  'state.unanswered': 'À espera da empresa',
  title: 'Perguntas sobre produtos',
  variant: 'Pergunta sobre uma opção específica do produto',
} satisfies Translation<typeof english>;

import type { Translation } from '../../catalogues/catalogue.ts';
import type { businessCommunity as english } from '../en/businessCommunity.ts';

export const businessCommunity = {
  'action.join': 'Вступить в сообщество',
  'action.none': 'Сейчас недоступно',
  'action.open': 'Открыть сообщество',
  'action.pending': 'Запрос отправлен',
  'action.request': 'Попроситься в сообщество',
  'kind.podcast': 'Сообщество подкаста',
  'kind.radio': 'Радиосообщество',
  'kind.text': 'Присоединяйся к разговору и делись идеями.',
  title: 'Сообщество компании',
} satisfies Translation<typeof english>;

import type { Translation } from '../../catalogues/catalogue.ts';
import type { businessCommunity as english } from '../en/businessCommunity.ts';

export const businessCommunity = {
  'action.join': 'Вступить в сообщество',
  'action.none': 'Сейчас недоступно',
  'action.open': 'Открыть сообщество',
  'action.pending': 'Запрос отправлен',
  'action.request': 'Попроситься в сообщество',
  'choose.none': 'Без сообщества',
  'choose.verb': 'Выбрать сообщество',
  'choosing.COMMON_CONTROL_REQUIRED': 'Выбрать можно только своё сообщество.',
  'choosing.ORGANIZATION_OWNER_REQUIRED': 'Сообщество компании выбирает только её владелец.',
  'choosing.VERSION_CONFLICT': 'Кто-то уже изменил это. Взгляни ещё раз.',
  'kind.podcast': 'Сообщество подкаста',
  'kind.radio': 'Радиосообщество',
  'kind.text': 'Присоединяйся к разговору и делись идеями.',
  pending: 'Запрос отправлен и ждёт рассмотрения администраторами сообщества.',
  reload: 'Загрузить сообщество снова',
  title: 'Сообщество компании',
  unavailable: 'Сообщество временно недоступно. Попробуй ещё раз.',
} satisfies Translation<typeof english>;

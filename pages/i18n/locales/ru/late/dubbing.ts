import type { Translation } from '../../../catalogues/catalogue.ts';
import type { dubbing as english } from '../../en/late/dubbing.ts';

export const dubbing = {
  about:
    'Записывай только свой голос. Corvela отправляет образцы в ElevenLabs, чтобы проверить, что голос твой, и обучить модель. Нужно не меньше 30 минут. Для каждого эфира согласие спрашивается отдельно.',
  begin: 'Начать настройку',
  challenge: 'Получить текст для проверки',
  failed: 'Шаг не удался. Проверь доступ к микрофону или попробуй ещё раз.',
  language: 'Язык твоего голоса',
  notOpen: 'Дубляж тебе пока недоступен.',
  read: 'Прочитай вслух своим голосом текст на картинке.',
  ready: 'Твой голос готов для дубляжа.',
  record: 'Записать',
  refresh: 'Проверить состояние',
  remove: 'Удалить мой голос',
  removeAsk: 'Удалить модель голоса и образцы?',
  send: 'Отправить запись',
  stop: 'Остановить запись',
  title: 'Настрой голос для дубляжа',
  train: 'Обучить голос',
} satisfies Translation<typeof english>;

import type { Translation } from '../../catalogues/catalogue.ts';
import type { account as english } from '../en/account.ts';

export const account = {
  'linking.AUTH_IDENTITY_ALREADY_LINKED': 'Этот аккаунт уже привязан к аккаунту Corvela.',
  'linking.AUTH_LINKING_DISABLED': 'Привязка аккаунтов отключена. Попробуй позже.',
  'linking.AUTH_NETWORK_ERROR': 'Проверь подключение и повтори попытку.',
  'linking.AUTH_RATE_LIMITED': 'Слишком много попыток. Подожди немного и попробуй снова.',
  'linking.AUTH_SESSION_FAILED': 'Сеанс истёк. Войди снова.',
  'linking.connecting': 'Заверши привязку в браузере.',
  'linking.disconnected': 'Аккаунт отвязан.',
  'linking.failure': 'Не удалось начать привязку аккаунта. Повтори попытку.',
  'linking.unavailable': 'Сейчас недоступно',
  'phone.optional': 'Рекомендуем для безопасности аккаунта. Этот шаг можно пропустить и вернуться к нему в настройках.',
  'phone.optionalSettings': 'Рекомендуем для безопасности аккаунта. Этот шаг необязателен.',
  'phone.title': 'Подтверждение телефона',
  'phone.unavailable': 'Подтверждение телефона пока недоступно.',
  'quickLock.body': 'Вход сохраняется. Сообщения скрыты, пока ты не снимешь блокировку.',
  'quickLock.eyebrow': 'Быстрая блокировка',
  'quickLock.password': 'Пароль аккаунта',
  'quickLock.title': 'Corvela заблокирована',
  'quickLock.unlock': 'Разблокировать',
  'quickLock.wrongPassword': 'Пароль не подходит.',
} satisfies Translation<typeof english>;

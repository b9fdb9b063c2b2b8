import type { Translation } from '../../catalogues/catalogue.ts';
import type { errors as english } from '../en/errors.ts';

export const errors = {
  'attachment.blockedBody': 'Это вложение небезопасно показывать.',
  'attachment.blockedTitle': 'Вложение недоступно',
  'attachment.pendingBody': 'Мы проверяем эту картинку, прежде чем показать её.',
  'attachment.pendingTitle': 'Вложение проверяется',
  'attachment.retry': 'Проверить ещё раз',
  'attachment.retryFailed': 'Не получилось проверить вложение. Попробуй ещё раз чуть позже.',
  'attachment.retrying': 'Проверяем…',
  'recovery.continue': 'Продолжить как обычно',
  'recovery.crashBody':
    'В прошлый раз окно Corvela аварийно закрылось. Твой сеанс цел. При сохранении журналов личные данные скрываются.',
  'recovery.detected': 'Обнаружено',
  'recovery.exportLogs': 'Сохранить журналы',
  'recovery.footnote': 'Пароли, токены, файлы cookie, заголовки входа и другие секреты скрываются перед сохранением.',
  'recovery.kicker': 'Восстановление',
  'recovery.logId': 'Номер записи',
  'recovery.resetSettings': 'Сбросить локальные настройки',
  'recovery.safeMode': 'Безопасный режим',
  'recovery.title': 'Corvela восстановилась после сбоя',
  'recovery.type': 'Тип',
  'recovery.uncleanBody':
    'Возможно, в прошлый раз Corvela закрылась неправильно. Продолжи как обычно или запусти её без необязательных служб.',
  'startup.body':
    'Твои сообщения и настройки в порядке. Запусти Corvela снова или сделай это без необязательных служб.',
  'startup.clearRecovery': 'Удалить запись о сбое',
  'startup.copyDetails': 'Скопировать данные для поддержки',
  'startup.copyDetailsHint': 'Копирует короткую сводку для поддержки, без личных данных.',
  'startup.copyFailed': 'Не получилось скопировать данные для поддержки. Попробуй сохранить журналы.',
  'startup.detailsCopied': 'Данные для поддержки скопированы',
  'startup.developerDiagnostics': 'Диагностика для разработчиков (только при локальной разработке)',
  'startup.exportFailed': 'Не получилось сохранить журналы. Скопируй данные для поддержки.',
  'startup.exportLogs': 'Сохранить журналы',
  'startup.exportLogsHint': 'Сохраняет журналы без личных данных в файл на этом устройстве.',
  'startup.guidanceBody':
    'Сначала перезапусти. Если не поможет, открой безопасный режим или отправь нам данные для поддержки.',
  'startup.guidanceTitle': 'Что можно сделать',
  'startup.kicker': 'Запуск',
  'startup.logsExported': 'Журналы сохранены',
  'startup.recordSaved': 'Запись о сбое без личных данных сохранена на этом устройстве.',
  'startup.recoveryCleared': 'Запись о сбое удалена',
  'startup.restart': 'Перезапустить Corvela',
  'startup.safeMode': 'Запустить в безопасном режиме',
  'startup.safeModeHint': 'Запускает Corvela без необязательных служб.',
  'startup.title': 'Не получилось запустить Corvela',
} satisfies Translation<typeof english>;

import type { Translation } from '../../catalogues/catalogue.ts';
import type { monetization as english } from '../en/monetization.ts';

export const monetization = {
  'action.close': 'Закрыть',
  'action.retry': 'Повторить',
  'ads.action.follow': 'Подписаться',
  'ads.action.visit_site': 'На сайт',
  'ads.action.watch': 'Смотреть',
  'ads.inStream.clock': 'Реклама · {{time}} / {{total}}',
  'ads.inStream.skip': 'Пропустить',
  'ads.inStream.skipWait': 'Пропустить через {{seconds}} с',
  'ads.sponsored': 'Реклама',
  'channelEmojis.title': 'Эмодзи канала',
  'rights.ADVERTISING_USAGE': 'Использование в рекламе',
  'rights.AI_PROCESSING': 'ИИ может с этим работать, например переводить',
  'rights.AI_TRAINING': 'ИИ может на этом учиться',
  'rights.CLIP_CREATION': 'Создание клипов',
  'rights.CONTENT_OWNERSHIP_DECLARATION': 'То, что я публикую, моё',
  'rights.CROSS_PLATFORM_DISTRIBUTION': 'Распространение на других платформах',
  'rights.GRANTED': 'Разрешено',
  'rights.PLATFORM_DISPLAY_LICENSE': 'Corvela может это показывать',
  'rights.PROMOTIONAL_USAGE': 'Использование для продвижения',
  'rights.REVOKED': 'Отозвано',
  'rights.settingsDescription': 'Если записи нет, разрешения тоже нет. После отзыва контент больше не используют.',
  'rights.THIRD_PARTY_DISTRIBUTION': 'Распространение третьими сторонами',
  'state.unavailable': 'Эти данные недоступны.',
  'title.rights': 'Права на контент',
} satisfies Translation<typeof english>;

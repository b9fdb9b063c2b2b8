import type { Translation } from '../../catalogues/catalogue.ts';
import type { monetization as english } from '../en/monetization.ts';

export const monetization = {
  'action.close': 'Kapat',
  'action.retry': 'Tekrar dene',
  'ads.action.follow': 'Takip et',
  'ads.action.visit_site': 'Siteye git',
  'ads.action.watch': 'İzle',
  'ads.inStream.clock': 'Reklam · {{time}} / {{total}}',
  'ads.inStream.skip': 'Reklamı geç',
  'ads.inStream.skipWait': '{{seconds}} sn sonra geç',
  'ads.sponsored': 'Sponsorlu',
  'channelEmojis.report': 'Emojiyi şikâyet et',
  'channelEmojis.reported': 'Emoji şikâyetin bize ulaştı.',
  'channelEmojis.title': 'Kanal emojileri',
  'refusal.CONTENT_RIGHTS_CHANGE_FAILED': 'İzin güncellenemedi.',
  'refusal.CONTENT_RIGHTS_READ_FAILED': 'İçerik hakları ayarları yüklenemedi.',
  'rights.ADVERTISING_USAGE': 'Reklamda kullanım',
  'rights.AI_PROCESSING': 'Yapay zekâ bunları işleyebilir, örneğin çevirebilir',
  'rights.AI_TRAINING': 'Yapay zekâ bunlardan öğrenebilir',
  'rights.CLIP_CREATION': 'Klip oluşturma',
  'rights.CONTENT_OWNERSHIP_DECLARATION': 'Yayımladıklarım bana ait',
  'rights.CROSS_PLATFORM_DISTRIBUTION': 'Diğer platformlarda dağıtım',
  'rights.GRANTED': 'İzin verildi',
  'rights.PLATFORM_DISPLAY_LICENSE': 'Corvela bunları gösterebilir',
  'rights.PROMOTIONAL_USAGE': 'Tanıtımda kullanım',
  'rights.REVOKED': 'Geri çekildi',
  'rights.settingsDescription':
    'Kayıt olmaması izin verildiği anlamına gelmez. İzni geri çekince sonraki kullanımlar durur.',
  'rights.THIRD_PARTY_DISTRIBUTION': 'Üçüncü taraflarca dağıtım',
  'state.unavailable': 'Bu veriler şu anda alınamıyor.',
  'title.rights': 'İçerik hakları',
} satisfies Translation<typeof english>;

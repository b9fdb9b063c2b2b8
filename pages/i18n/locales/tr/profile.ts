import type { Translation } from '../../catalogues/catalogue.ts';
import type { profile as english } from '../en/profile.ts';

export const profile = {
  'accessibility.cover': '{{name}} kapak fotoğrafı',
  'accessibility.namedProfile': '{{name}} profili',
  'accessibility.openActivity': 'Aç: {{title}}',
  'camera.changePhoto': 'Profil fotoğrafını değiştir',
  'card.blocked': 'Bu kişi engelli. Yazdıklarını görmezsin.',
  'card.memberSince': '{{date}} tarihinden beri Corvela’da',
  'friend.accept': 'İsteği kabul et',
  'friend.cancel': 'İsteği iptal et',
  'friend.decline': 'İsteği reddet',
  'friend.removeBody': 'Yeniden arkadaş olmak için birinizin istek göndermesi gerekir.',
  'friend.removeTitle': '{{name}} arkadaşlarından çıkarılsın mı?',
  'popover.preview': '{{name}} profil önizlemesi',
  'popover.status': '{{name}}: {{status}}',
  'search.everybody': 'Corvela’daki kişiler',
} satisfies Translation<typeof english>;

import type { Translation } from '../../catalogues/catalogue.ts';
import type { businessCommunity as english } from '../en/businessCommunity.ts';

export const businessCommunity = {
  'action.join': 'Topluluğa katıl',
  'action.none': 'Şu anda açık değil',
  'action.open': 'Topluluğu aç',
  'action.pending': 'İstek gönderildi',
  'action.request': 'İstek gönder',
  'choose.none': 'Topluluk yok',
  'choose.verb': 'Topluluk seç',
  'choosing.COMMON_CONTROL_REQUIRED': 'Yalnızca sahibi olduğun bir topluluğu seçebilirsin.',
  'choosing.ORGANIZATION_OWNER_REQUIRED': 'Bir işletmenin topluluğunu yalnızca sahibi seçer.',
  'choosing.VERSION_CONFLICT': 'Bu arada biri bunu değiştirdi. Yeniden bak.',
  'kind.podcast': 'Podcast topluluğu',
  'kind.radio': 'Radyo topluluğu',
  'kind.text': 'Sohbete katıl, fikirlerini paylaş.',
  pending: 'İsteğin gönderildi ve topluluk yöneticilerinin incelemesini bekliyor.',
  reload: 'Topluluğu yeniden yükle',
  title: 'İşletme topluluğu',
  unavailable: 'Topluluk geçici olarak kullanılamıyor. Tekrar dene.',
} satisfies Translation<typeof english>;

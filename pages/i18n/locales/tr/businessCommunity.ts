import type { Translation } from '../../catalogues/catalogue.ts';
import type { businessCommunity as english } from '../en/businessCommunity.ts';

export const businessCommunity = {
  'action.join': 'Topluluğa katıl',
  'action.none': 'Şu anda açık değil',
  'action.open': 'Topluluğu aç',
  'action.pending': 'İstek gönderildi',
  'action.request': 'Katılmak için iste',
  'kind.podcast': 'Podcast topluluğu',
  'kind.radio': 'Radyo topluluğu',
  'kind.text': 'Sohbete katıl, fikirlerini paylaş.',
  title: 'İşletme topluluğu',
} satisfies Translation<typeof english>;

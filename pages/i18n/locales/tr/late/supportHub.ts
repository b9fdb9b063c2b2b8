import type { Translation } from '../../../catalogues/catalogue.ts';
import type { supportHub as english } from '../../en/late/supportHub.ts';

export const supportHub = {
  actions: 'Diğer işlemler',
  aria: 'ZERRIK hakkında',
  back: 'Keşfet',
  delete: 'Notu sil',
  'delete.body': 'ZERRIK duvarından kaybolur.',
  'delete.title': 'Notun kaldırılsın mı?',
  edit: 'Notunu düzenle',
  empty: 'ZERRIK’e ilk notu sen bırak.',
  lede: 'ZERRIK’in nasıl şekillendiğini izle, yapanlara birkaç kelime bırak.',
  more: 'Daha fazla göster',
  notes: 'Destek notları',
  order: 'Sıralama',
  'order.newest': 'En yeni',
  'order.oldest': 'En eski',
  project: 'Proje',
  report: 'Bildir',
  reported: 'Teşekkürler. İnceleyeceğiz.',
  save: 'Kaydet',
  sign: 'İmzala',
  write: 'Not bırak',
  'write.hint': 'Herkes notunu adınla birlikte okuyabilir.',
  'write.label': 'ZERRIK için notun',
  'write.words': 'Kelime: {{count}} / {{most}}',
} satisfies Translation<typeof english>;

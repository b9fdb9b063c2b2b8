import type { Translation } from '../../catalogues/catalogue.ts';
import type { business as english } from '../en/business.ts';

export const business = {
  'about.category': 'Kategori',
  'about.founded': 'Kuruluş',
  'about.location': 'Konum',
  'about.title': 'Hakkında',
  'about.website': 'Web sitesi',
  'follow.failed': 'Takip bilgisi yüklenemedi.',
  'page.actions': 'Yapabileceklerin',
  'page.aria': 'İşletme profili',
  'page.namedAria': 'İşletme profili: {{name}}',
  'posts.empty': 'Henüz gönderi yok',
  'posts.more': 'Daha fazla gönderi',
  'posts.products': 'Bu gönderideki ürünler',
  'posts.title': 'Gönderiler',
  'purchase.body':
    'Ürün bağlantıları tarayıcında, {{site}} adresinde açılır. Satın alma ve ödeme satıcının web sitesinde yapılır.',
  'purchase.title': 'Satın alma',
  'refusal.BUSINESS_PROFILE_UNAVAILABLE': 'Bu işletmenin artık herkese açık bir sayfası yok.',
  'refusal.PRODUCT_SHARING_OFF': 'Bu işletme ürünlerinin topluluklarda paylaşılmasına izin vermiyor.',
  'sections.aria': 'Profil bölümleri',
  'sections.products': 'Ürünler',
  'sections.showcase': 'Vitrin',
  'showcase.choose': 'Bir set seç',
  'showcase.chosen': 'İşletmenin seçtiği ürünler',
  'showcase.points': 'Numaralı noktalarla ürünleri keşfet.',
  'showcase.setup': '{{number}}. set',
  'showcase.setups': 'Setler',
  'showcase.spotlight': 'Öne çıkanlar',
  'verified.body': 'Corvela bu işletmenin kimliğini doğruladı. Doğrulama, ürün kalitesini garanti etmez.',
  'verified.explanation':
    'Doğrulama işletmenin kimliğiyle ilgilidir. Ürün bilgilerine ve satın alma koşullarına satıcının web sitesinde ayrıca bak.',
  'verified.how': 'Doğrulama nasıl yapılıyor?',
  'verified.title': 'Doğrulanmış işletme',
} satisfies Translation<typeof english>;

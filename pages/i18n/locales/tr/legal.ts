import type { Translation } from '../../catalogues/catalogue.ts';
import type { legal as english } from '../en/legal.ts';

export const legal = {
  'age.checking': 'Yaş uygunluğu kontrol ediliyor…',
  'age.failed': 'Uygunluğun kontrol edilemedi. Erişim açılmadı, tekrar deneyebilirsin.',
  'age.featureRequired': 'Bu özellik yaş doğrulaması gerektirir. Türkiye’de e-Devlet yaş doğrulama belgesini kullan.',
  'age.minimum':
    '15 yaşından küçükler hesap etkinleştiremez ve hizmete erişemez. Yaşını kendin yazman ya da koşulları kabul etmen yaş kanıtı sayılmaz. 15–17 yaş için erişim, gerekli önlemler ve yetkili doğrulama hazır olana kadar kapalı.',
  'age.openFailed': 'Resmî doğrulama penceresi açılamadı. Açılır pencere iznini kontrol edip tekrar dene.',
  'age.pending':
    'Resmî doğrulama başka bir pencerede açıldı. Sonuç sunucuya ulaşınca yenile; pencerenin açılması doğrulandığın anlamına gelmez.',
  'age.refresh': 'Durumu yenile',
  'age.regionPolicyUnavailable':
    'Bu bölge için geçerli bir erişim politikası yok. Destek ekibine yaz; profilindeki ülkeyi değiştirmek erişim sağlamaz.',
  'age.regionReviewRequired':
    'Hesabının erişim bölgesi sunucuda henüz incelenmedi. Bu bir yaş doğrulama sonucu değil. Bölge incelemesi için destek ekibine yaz.',
  'age.required': 'Devam etmeden önce yaş sınırını resmî kanaldan doğrula.',
  'age.restricted':
    'Yaş uygunluğu erişimi engelliyor. Sonucun yanlış olduğunu düşünüyorsan bir kişinin onu yeniden incelemesini isteyebilirsin. İnceleme ücretsizdir ve Türkçe yapılır.',
  'age.signIn': 'Kendi uygunluk durumunu görmek için giriş yap.',
  'age.start': 'Resmî doğrulamayı başlat',
  'age.starting': 'Başlatılıyor…',
  'age.support': 'Yaş kararına itiraz et / destek',
  'age.title': 'Yaş uygunluğu',
  'age.unavailable': 'Resmî yaş doğrulaması şu anda kullanılamıyor. Bu ekran yaşını doğrulamaz, erişim de sağlamaz.',
  'age.uploadFailed': 'Dosya doğrulanamadı. Resmî dosyayı kontrol edip tekrar dene.',
  'age.uploadToken': 'e-Devlet yaş doğrulama dosyanı yükle',
  'age.verified': 'Sunucu, yaş sınırı kanıtının geçerli olduğunu onayladı.',
  'terms.accept': 'Kabul et ve devam et',
  'terms.accepting': 'Kaydediliyor…',
  'terms.body':
    'Önceki onayın {{version}} sürümünü kapsamıyor. Devam etmeden önce beta aşamasındaki yasal taslakları incele.',
  'terms.checking': 'Kontrol ediliyor…',
  'terms.consent': 'Güncel Kullanım Koşulları’nı kabul ediyorum ve Gizlilik Bildirimi’ni okudum.',
  'terms.eyebrow': 'Koşullar değişti',
  'terms.first': 'Koşulları henüz kabul etmedin. Devam etmeden önce {{version}} sürümünü oku.',
  'terms.label': 'Güncel Corvela koşulları',
  'terms.note': 'Bu belgeler hukuki incelemede olan taslaklardır. Onayınla birlikte sürüm ve sunucu saati kaydedilir.',
  'terms.retry': 'Tekrar dene',
  'terms.signOut': 'Çıkış yap',
  'terms.title': 'Corvela’nın güncel koşullarını gözden geçir',
  'terms.uncheckedBody': 'Bağlantı düzelince tekrar dene, sonra kaldığın yerden devam et.',
  'terms.uncheckedEyebrow': 'Bağlantı yok',
  'terms.uncheckedTitle': 'Onayını kontrol edemedik',
} satisfies Translation<typeof english>;

import { legalConfig } from '#core/config/legalConfig.ts';
import type { LegalSection } from './legalSection.ts';

const { company, contactEmail, privacyEmail } = legalConfig;

export const privacy: readonly LegalSection[] = [
  {
    heading: '1. Veri sorumlusu',
    body: `6698 sayılı Kişisel Verilerin Korunması Kanunu (“KVKK”) bakımından veri sorumlusu ${company.sellerDisplayName} şirketidir.
Adres: ${company.postalAddress}
Vergi kimlik numarası: ${company.vkn}
Kişisel veriler: ${privacyEmail}
Diğer konular: ${contactEmail}`,
  },
  {
    heading: '2. Özet',
    body: 'Hesabını açmak, seni topluluklarına bağlamak ve Hizmeti güvenli tutmak için gereken verileri işleriz. Kişisel verilerini satmayız. Neyin kime göründüğünü büyük ölçüde sen belirlersin; verilerini görebilir, indirebilir, düzeltebilir ve silinmesini isteyebilirsin.',
  },
  {
    heading: '3. İşlenen veriler',
    body: `1. Kimlik ve hesap: ad soyad, kullanıcı adı, doğum tarihi, ülke, e-posta adresi, parolanın geri döndürülemez özeti.
2. Profil: görünen ad, fotoğraf, tanıtım yazısı, bağlantılar.
3. İçerik: mesajlar, gönderiler, dosyalar, anketler, tepkiler.
4. Ses ve görüntü: aramalar ve yayınlar iletilir; kayıt yalnızca katılanlara açıkça gösterilerek yapılır.
5. Cihaz ve kullanım: oturumlar, cihaz ve tarayıcı türü, IP adresi, hata kayıtları.
6. Ödeme: satın alma ve fatura bilgileri. Kart bilgilerini ödeme kuruluşu işler; bize ulaşmaz.`,
  },
  {
    heading: '4. Amaçlar ve hukuki sebepler',
    body: `1. Sözleşmenin kurulması ve ifası (KVKK m. 5/2-c): hesap, iletişim, ücretli özellikler.
2. Hukuki yükümlülük (m. 5/2-ç): yaş sınırı, fatura, yetkili makamların istekleri.
3. Meşru menfaat (m. 5/2-f): güvenlik, kötüye kullanımın önlenmesi, hataların giderilmesi.
4. Açık rıza (m. 5/1): bülten ve isteğe bağlı özellikler. Rızanı her zaman geri alabilirsin.`,
  },
  {
    heading: '5. Alıcılar ve aktarımlar',
    body: 'Veriler; barındırma, e-posta gönderimi, ses ve görüntü iletimi, ödeme ve hata izleme hizmeti veren kuruluşlara, yalnızca işlerini yapmaları için gereken kadar aktarılır. Yurt dışına aktarım KVKK’nın 9. maddesindeki şartlara göre yapılır. Yetkili kamu kurumlarına yalnızca yasal bir istek üzerine bilgi verilir.',
  },
  {
    heading: '6. Toplama yöntemi',
    body: 'Veriler; kayıt ve profil formlarından, Hizmeti kullanırken paylaştıklarından, cihazından otomatik olarak ve seçersen Google, Apple ya da Steam hesabından elektronik ortamda toplanır.',
  },
  {
    heading: '7. Neyi kim görür',
    body: `1. Kullanıcı adın, görünen adın ve fotoğrafın diğer kullanıcılara açıktır.
2. Topluluk mesajlarını o kanalı görebilenler, özel mesajları yalnızca konuşmanın katılımcıları görür.
3. Doğum tarihin ve e-posta adresin başkalarına gösterilmez.
4. Herkese açık profilinin arama motorlarında çıkıp çıkmayacağını ayarlardan seçersin.`,
  },
  {
    heading: '8. Reklam',
    body: 'Reklamlar, baktığın sayfanın konusuna ve ülkene göre seçilir. Özel mesajların, ses görüşmelerin ve hassas verilerin reklam için kullanılmaz.',
  },
  {
    heading: '9. Otomatik çeviri',
    body: 'Çeviriyi açtığında, çevrilmesini istediğin metin çeviri hizmetine gönderilir. Adın ve hesap bilgilerin metinle birlikte gönderilmez. Çeviriyi ayarlardan her zaman kapatabilirsin.',
  },
  {
    heading: '10. Koruma önlemleri',
    body: 'Bağlantılar şifrelenir, parolalar okunabilir biçimde saklanmaz, çalışanların erişimi görevleriyle sınırlıdır ve kayıt altına alınır. Hesabını iki adımlı doğrulamayla ayrıca koruyabilirsin. Bir veri ihlali seni etkilerse Kurul’u ve seni yasal süresi içinde bilgilendiririz.',
  },
  {
    heading: '11. Saklama süreleri',
    body: `1. Hesap ve profil verileri: hesap silinene kadar, ardından en çok 30 gün.
2. Sildiğin içerik: yedeklerden en geç 90 gün içinde.
3. Güvenlik kayıtları: en çok 12 ay; yasanın daha uzun süre öngördüğü kayıtlar o süre boyunca.
4. Fatura ve ödeme kayıtları: vergi ve ticaret mevzuatındaki süreler boyunca.`,
  },
  {
    heading: '12. Çocuklar',
    body: `Ülkesindeki en düşük yaşın altındaki kişiler hesap açamaz. Böyle bir hesap öğrenilirse kapatılır ve verileri silinir. Bunu fark eden veliler ${privacyEmail} adresine yazabilir.`,
  },
  {
    heading: '13. KVKK’nın 11. maddesindeki haklar',
    body: `1. Verilerinin işlenip işlenmediğini öğrenmek ve bilgi istemek.
2. İşleme amacını ve amaca uygun kullanılıp kullanılmadığını öğrenmek.
3. Yurt içinde ve yurt dışında aktarıldığı üçüncü kişileri bilmek.
4. Eksik ya da yanlış verilerin düzeltilmesini istemek.
5. Verilerin silinmesini ya da yok edilmesini istemek.
6. Bu işlemlerin aktarılan kişilere bildirilmesini istemek.
7. Yalnızca otomatik sistemlerle yapılan çözümlemenin aleyhine sonucuna itiraz etmek.
8. Yasaya aykırı işleme yüzünden uğradığın zararın giderilmesini istemek.`,
  },
  {
    heading: '14. Başvuru',
    body: `İsteğini hesabındaki e-posta adresinden ${privacyEmail} adresine ya da yukarıdaki posta adresine gönderebilirsin. En geç 30 gün içinde ücretsiz yanıtlarız. Yanıttan memnun kalmazsan Kişisel Verileri Koruma Kurulu’na şikâyette bulunabilirsin.`,
  },
  {
    heading: '15. Avrupa Birliği’ndeki kullanıcılar',
    body: 'Avrupa Birliği’nde yaşıyorsan Genel Veri Koruma Tüzüğü’ndeki (GDPR) erişim, düzeltme, silme, sınırlama, taşınabilirlik ve itiraz haklarına da sahipsin ve ülkendeki veri koruma kurumuna başvurabilirsin.',
  },
  {
    heading: '16. Değişiklikler',
    body: 'Bu metin değişirse yeni sürümü uygulamada gösterir, önemli değişiklikleri ayrıca bildiririz. Eski sürümleri destek üzerinden isteyebilirsin.',
  },
];

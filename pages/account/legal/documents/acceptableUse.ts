import { legalConfig } from '#core/config/legalConfig.ts';
import type { LegalSection } from './legalSection.ts';

const { contactEmail, securityEmail } = legalConfig;

export const acceptableUse: readonly LegalSection[] = [
  {
    heading: '1. Kapsam',
    body: 'Bu politika uygulamanın, internet sayfalarının ve programlama arayüzlerinin nasıl kullanılabileceğini anlatır. Kişisel hesaplar, topluluklar, yayıncılar ve işletmeler için aynı biçimde geçerlidir.',
  },
  {
    heading: '2. Yasak faaliyetler',
    body: `1. Yasaya aykırı mal, hizmet ya da içerik sunmak.
2. Çocukların cinsel istismarına ilişkin her türlü içerik; görüldüğü anda kaldırılır ve yetkili makamlara bildirilir.
3. Terör ve şiddet eylemlerini örgütlemek, övmek ya da özendirmek.
4. Dolandırıcılık, kimlik avı ve sahte çekilişler.
5. Telif, marka ve kişilik haklarını ihlal etmek.`,
  },
  {
    heading: '3. Dosyalar, otomasyon ve veri toplama',
    body: `1. Zararlı yazılım ya da onu gizleyen dosyalar paylaşılamaz.
2. Otomatik hesaplar yalnızca izin verilen arayüzlerle ve otomatik oldukları belirtilerek çalışabilir.
3. Profiller, mesajlar ve üye listeleri izinsiz toplanamaz; yapay zekâ eğitimi için kullanılamaz.
4. Hizmeti yavaşlatan ya da sınırlarını aşmaya çalışan istekler engellenir.`,
  },
  {
    heading: '4. Güvenlik açıklarının bildirilmesi',
    body: `Bir açık bulursan ${securityEmail} adresine yaz ve biz giderene kadar kimseyle paylaşma. Yalnızca kendi hesabınla dene, başkalarının verilerine dokunma ve Hizmeti aksatma. Bu kurallara uyan iyi niyetli araştırmacılara karşı hukuki yola başvurmayız.`,
  },
  {
    heading: '5. Uygulama ve itiraz',
    body: `Bu politikaya aykırı davranışlarda içerik kaldırılabilir, erişim sınırlanabilir ya da hesap kapatılabilir. Acil bir tehlike varsa önceden uyarmadan davranabiliriz. Karara ${contactEmail} adresinden itiraz edebilirsin.`,
  },
];

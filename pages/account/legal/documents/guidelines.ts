import { legalConfig } from '#core/config/legalConfig.ts';
import type { LegalSection } from './legalSection.ts';

export const guidelines: readonly LegalSection[] = [
  {
    heading: '1. Saygı ve güvenlik',
    body: 'Karşındakinin de bir insan olduğunu unutma. Aynı fikirde olmamak serbesttir; aşağılamak, tehdit etmek, birini topluca hedef almak ya da kimliği yüzünden dışlamak yasaktır. Kendine zarar vermekten söz eden birini görürsen yalnız bırakma ve bildir.',
  },
  {
    heading: '2. Gizlilik ve kişisel veriler',
    body: 'Başkasının adresini, telefonunu, belgelerini, özel mesajlarını ya da görüntülerini izni olmadan paylaşma. Bir görüşmeyi kaydetmeden önce herkese sor. Emin değilsen paylaşma.',
  },
  {
    heading: '3. İçerik ve dürüstlük',
    body: 'Kendi ürettiğini ya da paylaşmaya hakkın olanı paylaş. Başkasıymış gibi davranma. Yetişkinlere yönelik içeriği yalnızca bunun için ayrılmış ve işaretlenmiş yerlerde paylaş. Reklam ve iş birliklerini açıkça belirt.',
  },
  {
    heading: '4. İstenmeyen mesajlar ve erişim sınırları',
    body: 'Aynı mesajı tekrar tekrar gönderme, insanları istemedikleri gruplara ekleme, otomatik hesaplarla üye ya da tepki toplama. Engellendiğin ya da çıkarıldığın bir yere başka bir hesapla dönme.',
  },
  {
    heading: '5. Moderatörlerin sorumluluğu',
    body: 'Yöneticiler ve moderatörler kurallarını açıkça yazar, herkese aynı biçimde uygular ve yetkilerini kişisel hesaplaşmalar için kullanmaz. Topluluk kuralları bu kurallardan daha sıkı olabilir, daha gevşek olamaz.',
  },
  {
    heading: '6. Bildirim, önlemler ve itiraz',
    body: `Bir mesajı, profili ya da topluluğu menüsünden bildirebilirsin; bildirdiğin kişi bunu öğrenmez. İhlalin ağırlığına göre uyarır, içeriği kaldırır, özellikleri sınırlar ya da hesabı kapatırız. Yanlış bir karar verildiğini düşünüyorsan ${legalConfig.contactEmail} adresinden itiraz edebilirsin.`,
  },
];

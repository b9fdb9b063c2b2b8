import { legalConfig } from '#core/config/legalConfig.ts';

interface SupportTopic {
  readonly id: string;
  readonly heading: string;
  readonly paragraphs: readonly string[];
}

const { contactEmail, privacyEmail, securityEmail } = legalConfig;

/** What people may want to know before they can sign in. In Turkish, like the legal documents it leads to. */
export const supportTopics: readonly SupportTopic[] = [
  {
    id: 'account',
    heading: 'Hesap ve giriş',
    paragraphs: [
      'Parolanı hatırlamıyorsan giriş ekranındaki “Parolamı unuttum” bağlantısıyla yeni bir parola belirleyebilirsin. Bağlantı birkaç dakika içinde gelmezse istenmeyen posta klasörüne bak.',
      'Doğrulama e-postası ulaşmadıysa kayıt ekranından yeniden isteyebilirsin; her zaman yalnızca en son gelen bağlantı geçerlidir.',
      'Doğrulama uygulamana artık erişemiyorsan hesabının e-posta adresinden bize yaz. Kodlarını asla gönderme.',
    ],
  },
  {
    id: 'social-sign-in',
    heading: 'Steam, Google ve Apple ile giriş',
    paragraphs: [
      'Bu düğmeler giriş sayfasını tarayıcında açar. İşin bitince tarayıcı Corvela’ya dönmek için izin ister; izin verdiğinde giriş tamamlanır.',
      'Hesap başka bir Corvela hesabına bağlıysa önce o hesapla giriş yap, sonra bağlı hesapları ayarlardan yönet.',
    ],
  },
  {
    id: 'security',
    heading: 'Hesap güvenliği ve açık bildirimi',
    paragraphs: [
      'Hesabına başkasının girdiğini düşünüyorsan parolanı hemen değiştir, ayarlardan diğer oturumları kapat ve bize haber ver.',
      `Bir güvenlik açığı bulduysan ayrıntıları yalnızca ${securityEmail} adresine gönder ve biz giderene kadar kimseyle paylaşma.`,
    ],
  },
  {
    id: 'privacy',
    heading: 'Kişisel veriler ve hesabın silinmesi',
    paragraphs: [
      `KVKK kapsamındaki isteklerini ${privacyEmail} adresine yazabilirsin; en geç 30 gün içinde yanıtlarız.`,
      'Hesabını giriş yaptıktan sonra ayarlardan silebilirsin. Giriş yapamıyorsan isteğini hesabının e-posta adresinden gönder.',
    ],
  },
  {
    id: 'email-preferences',
    heading: 'Bülten ve e-posta tercihleri',
    paragraphs: [
      'Bülteni her e-postanın altındaki bağlantıyla ya da ayarlardan bırakabilirsin.',
      'Güvenlik ve hesap bildirimleri, hesabın açık olduğu sürece gönderilmeye devam eder.',
    ],
  },
  {
    id: 'content-appeals',
    heading: 'İçerik bildirimi, itiraz ve hak talepleri',
    paragraphs: [
      'Uygulamayı kullanamıyorsan zararlı bir içeriği bağlantısı ve kısa bir açıklamayla e-posta ile bildirebilirsin.',
      'Hakkında alınan bir karara itiraz ediyorsan kararın tarihini ve neden yanlış olduğunu düşündüğünü yaz. İtirazı, ilk kararı vermeyen bir kişi inceler.',
      'Telif, marka ya da kişilik hakkı taleplerinde hakkın sana ait olduğunu gösteren bilgileri ekle.',
    ],
  },
  {
    id: 'age-policy',
    heading: 'Yaş sınırı',
    paragraphs: [
      'En düşük yaş ülkene göre değişir; Türkiye’den kayıt yalnızca yetişkinlere açıktır.',
      'Resmî yaş doğrulaması henüz açık değil. Bizden geldiğini söyleyen kimseye kimlik belgesi gönderme.',
      'Yaşın yüzünden yanlışlıkla engellendiğini düşünüyorsan yaş politikası incelemesi isteyebilirsin.',
    ],
  },
  {
    id: 'support-scope',
    heading: 'Desteğin kapsamı',
    paragraphs: [
      `Destek; hesap, ödeme, güvenlik ve uygulama sorunlarında yardımcı olur. Toplulukların kendi kuralları için yöneticilerine, diğer her şey için ${contactEmail} adresine yaz.`,
      'Corvela bir acil yardım hizmeti değildir. Tehlike varsa 112’yi ara.',
    ],
  },
];

import type { Translation } from '../../catalogues/catalogue.ts';
import type { account as english } from '../en/account.ts';

export const account = {
  'linking.AUTH_IDENTITY_ALREADY_LINKED': 'Bu hesap zaten bir Corvela hesabına bağlı.',
  'linking.AUTH_LINKING_DISABLED': 'Hesap bağlama şu anda kapalı. Daha sonra tekrar dene.',
  'linking.AUTH_NETWORK_ERROR': 'Bağlantı kurulamadı. İnternet bağlantını kontrol et ve tekrar dene.',
  'linking.AUTH_RATE_LIMITED': 'Çok fazla deneme yapıldı. Biraz bekleyip tekrar dene.',
  'linking.AUTH_SESSION_FAILED': 'Oturumun sona erdi. Yeniden giriş yap.',
  'linking.connecting': 'Bağlantıyı tarayıcıda tamamla.',
  'linking.disconnected': 'Hesabın bağlantısı kaldırıldı.',
  'linking.failure': 'Hesap bağlama başlatılamadı. Tekrar dene.',
  'linking.unavailable': 'Şu anda kullanılamıyor',
  'phone.recommended': 'Hesap güvenliği için önerilir. Bu adım isteğe bağlı.',
  'phone.recommendedLater': 'Hesap güvenliği için önerilir. Bu adımı atlayıp sonra Ayarlar’dan dönebilirsin.',
  'phone.title': 'Telefon doğrulaması',
  'phone.unavailable': 'Telefon doğrulaması şu anda kullanılamıyor.',
  'quickLock.body': 'Oturumun açık kalıyor. Kilidi açana kadar mesajların gizli.',
  'quickLock.eyebrow': 'Hızlı kilit',
  'quickLock.noPassword': 'Parolan yok mu? Çıkış yapıp her zamanki gibi yeniden giriş yap.',
  'quickLock.password': 'Hesap parolası',
  'quickLock.title': 'Corvela kilitli',
  'quickLock.unlock': 'Kilidi aç',
  'quickLock.wrongPassword': 'Bu parola yanlış.',
  'refusal.EXPORT_EXPIRED': 'Bu kopya artık geçerli değil. Yenisini iste.',
  'refusal.EXPORT_FAILED': 'Corvela verilerinin kopyasını hazırlayamadı.',
  'refusal.OWNED_COMMUNITIES': 'Önce sahibi olduğun toplulukları devret.',
  'sessions.confirmOthers': 'Bu hesabın diğer tüm oturumları kapatılsın mı?',
  'sessions.current': 'Bu oturum',
  'sessions.desktop': 'Masaüstü uygulaması',
  'sessions.empty': 'Açık oturum yok.',
  'sessions.end': 'Oturumu kapat',
  'sessions.ended': 'Oturum kapatıldı.',
  'sessions.endedLater':
    'Diğerlerinin hepsi kapatıldı. Corvela’nın hâlâ açık olduğu cihazlarda bunun görünmesi biraz sürebilir.',
  'sessions.endFailed': 'Oturum kapatılamadı. Listeyi yenileyip tekrar dene.',
  'sessions.endOthers': 'Diğerlerinin hepsini kapat',
  'sessions.intro': 'Hesabının açık olduğu cihazlara göz at.',
  'sessions.lastUsed': 'Son kullanım',
  'sessions.loadFailed': 'Oturumlar yüklenemedi. Tekrar dene.',
  'sessions.loading': 'Oturumlar yükleniyor…',
  'sessions.password': 'Mevcut parola',
  'sessions.passwordIntro': 'Güvenlik açısından hassas bu işleme devam etmek için parolanı yeniden gir.',
  'sessions.passwordUnavailable': 'Doğrulama şu anda yapılamıyor. Biraz sonra yeniden dene.',
  'sessions.retry': 'Tekrar dene',
  'sessions.signedOut': 'Oturumlarını görmek için giriş yap.',
  'sessions.title': 'Açık oturumlar',
  'sessions.unknownBrowser': 'Bilinmeyen tarayıcı',
  'sessions.unknownDevice': 'Bilinmeyen cihaz',
  'sessions.web': 'Web',
  'sessions.wrongPassword': 'Parola eşleşmedi. Yeniden deneyebilirsin.',
  'support.account.body':
    'Parolanı hatırlamıyorsan giriş ekranındaki “{{link}}” bağlantısıyla yeni bir parola belirleyebilirsin. Bağlantı birkaç dakika içinde gelmezse spam klasörüne bak.\nDoğrulama e-postası ulaşmadıysa kayıt ekranından yeniden isteyebilirsin; her zaman yalnızca en son gelen bağlantı geçerlidir.\nDoğrulama uygulamana artık erişemiyorsan hesabının e-posta adresinden bize yaz. Kodlarını asla gönderme.',
  'support.account.title': 'Hesap ve giriş',
  'support.age-policy.body':
    'Yaş sınırı ülkeye göre değişir; Türkiye’den kayıt yalnızca yetişkinlere açıktır.\nResmî yaş doğrulaması henüz açık değil. Bizden geldiğini söyleyen kimseye kimlik belgesi gönderme.\nYaşın yüzünden yanlışlıkla engellendiğini düşünüyorsan yaş politikası incelemesi isteyebilirsin.',
  'support.age-policy.title': 'Yaş sınırı',
  'support.closeAria': 'Destek bilgilerini kapat',
  'support.contact': 'Bize ulaş',
  'support.content-appeals.body':
    'Uygulamayı kullanamıyorsan zararlı bir içeriği e-postayla şikâyet edebilirsin; bağlantısını ve kısa bir açıklamayı da ekle.\nHakkında alınan bir karara itiraz ediyorsan kararın tarihini ve neden yanlış olduğunu düşündüğünü yaz. İtirazı, ilk kararı vermeyen bir kişi inceler.\nTelif, marka ya da kişilik hakkı taleplerinde hakkın sana ait olduğunu gösteren bilgileri ekle.',
  'support.content-appeals.title': 'İçerik şikâyeti, itiraz ve hak talepleri',
  'support.contentAria': 'Destek bilgileri',
  'support.email-preferences.body':
    'Bülteni her e-postanın altındaki bağlantıyla ya da ayarlardan bırakabilirsin.\nGüvenlik ve hesap bildirimleri, hesabın açık olduğu sürece gönderilmeye devam eder.',
  'support.email-preferences.title': 'Bülten ve e-posta tercihleri',
  'support.howTo':
    'Konu satırına “Corvela” ve isteğinin türünü yaz. Ne olduğunu kısaca anlat, kullandığın cihazı ve yaklaşık saati ekle. İstek bir hesapla ilgiliyse hesabın kayıtlı e-posta adresinden yaz.',
  'support.intro':
    'Yardım almak, kişisel verilerinle ilgili bir istekte bulunmak ya da bir içeriği şikâyet etmek için giriş yapman gerekmez.',
  'support.privacy.body':
    'KVKK kapsamındaki isteklerini {{email}} adresine yazabilirsin; en geç 30 gün içinde yanıtlarız.\nHesabını giriş yaptıktan sonra ayarlardan silebilirsin. Giriş yapamıyorsan isteğini hesabının e-posta adresinden gönder.',
  'support.privacy.title': 'Kişisel veriler ve hesabın silinmesi',
  'support.security.body':
    'Hesabına başkasının girdiğini düşünüyorsan parolanı hemen değiştir, ayarlardan diğer oturumları kapat ve bize haber ver.\nBir güvenlik açığı bulduysan ayrıntıları yalnızca {{email}} adresine gönder ve biz giderene kadar kimseyle paylaşma.',
  'support.security.title': 'Hesap güvenliği ve güvenlik açıkları',
  'support.social-sign-in.body':
    'Bu düğmeler giriş sayfasını tarayıcında açar. İşin bitince tarayıcı Corvela’ya dönmek için izin ister; izin verdiğinde giriş tamamlanır.\nHesap başka bir Corvela hesabına bağlıysa önce o hesapla giriş yap, sonra bağlı hesapları ayarlardan yönet.',
  'support.social-sign-in.title': 'Steam, Google ve Apple ile giriş',
  'support.support-scope.body':
    'Destek; hesap, ödeme, güvenlik ve uygulama sorunlarında yardımcı olur. Toplulukların kendi kuralları için yöneticilerine, diğer her şey için {{email}} adresine yaz.\nCorvela bir acil yardım hizmeti değildir. Tehlike varsa 112’yi ara.',
  'support.support-scope.title': 'Desteğin kapsamı',
  'support.title': 'Corvela Destek Merkezi',
  'support.warning':
    'Bu pencereyi açmak hiçbir şey göndermez. Parola, tek kullanımlık kod, kurtarma anahtarı, ödeme bilgisi ve gereksiz kimlik belgelerini asla gönderme.',
  'support.website': 'Şirket web sitesi: {{website}}',
} satisfies Translation<typeof english>;

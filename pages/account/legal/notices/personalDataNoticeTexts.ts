export type PersonalDataNoticeContext =
  | 'account'
  | 'profile'
  | 'media'
  | 'newsletter'
  | 'business'
  | 'verification'
  | 'identity'
  | 'phone'
  | 'publisher'
  | 'report'
  | 'support'
  | 'community-note'
  | 'payout'
  | 'tax'
  | 'payment';

/** Compact notices say one sentence that is the same everywhere, full ones say their own text. */
export const PERSONAL_DATA_NOTICE_MODES: Readonly<Record<PersonalDataNoticeContext, 'compact' | 'full' | 'none'>> = {
  account: 'compact',
  profile: 'compact',
  media: 'none',
  newsletter: 'compact',
  business: 'full',
  verification: 'full',
  identity: 'full',
  phone: 'full',
  publisher: 'full',
  report: 'full',
  support: 'full',
  'community-note': 'full',
  payout: 'full',
  tax: 'full',
  payment: 'full',
};

const compact = 'Kişisel verilerin KVKK kapsamında işlenir.';

export const PERSONAL_DATA_NOTICE_TEXTS: Readonly<Record<PersonalDataNoticeContext, string>> = {
  account: compact,
  profile: compact,
  media: '',
  newsletter: compact,
  business:
    'Şirket, temsilci ve iletişim bilgileri, başvuruyu sonuçlandırmak ve işletme hesabını yürütmek için işlenir. Başkalarının bilgilerinden yalnızca gerekli olanları ve yetkili olduklarını paylaş. Devam ettiğinde ya da kaydettiğinde bir taslak saklanabilir.',
  verification:
    'Başvurudaki açıklama ve bağlantılar, doğrulama isteğini incelemek için işlenir. Bu forma kimlik belgesi, kimlik numarası, banka bilgisi ya da parola yazma.',
  identity:
    'Doğrulama sunuluyorsa ayrı bir doğrulama kuruluşunda sürer. Devam etmeden önce o kuruluşun hangi verileri işlediğini ve gizlilik koşullarını incele. Bu sayfaya kimlik belgesi yükleme.',
  phone:
    'Telefon numaran ve doğrulama sonucu, numaranın sana ait olduğunu doğrulamak ve özel toplulukların katılım koşulları için işlenir. Aramada söylenen kodu yalnızca doğrulama alanına yaz.',
  publisher:
    'Başvuru ve iletişim bilgileri, yayıncı programı isteğini değerlendirmek için işlenir. Yalnızca değerlendirme için gerekenleri paylaş; kimlik belgesi ya da ödeme bilgisi ekleme.',
  report:
    'Bildirimin açıklaması ve ilgili içerik, güvenlik ekibinin incelemesi için işlenir. Yalnızca olayla ilgili olanı paylaş; parola, kimlik belgesi ya da üçüncü kişilerin gereksiz bilgilerini ekleme.',
  support:
    'Konu, açıklama ve hesabının iletişim bilgileri, destek isteğini yanıtlamak için işlenir. Parola, doğrulama kodu ya da kimlik belgesi gönderme. Çevrimdışıyken raporu kopyalamak tek başına bir istek göndermez.',
  'community-note':
    'Bu alan özel bir destek isteği değildir: notun ve profilin topluluk duvarında başkalarına gösterilebilir. İletişim bilgisi, kimlik belgesi ya da özel bilgi yazma.',
  payout:
    'Alıcı ve iletişim bilgileri, hesabını kazanç ödemelerine hazırlamak için işlenir. Yalnızca kendine ya da temsil edebildiğin işletmeye ait gerekli bilgileri paylaş.',
  tax: 'Vergi ve adres bilgileri, kazançların vergi işlemleri için işlenir. Yalnızca isteneni yaz; kimlik belgesi ya da başka özel bilgi ekleme.',
  payment:
    'Satın alma için gereken hesap ve işlem bilgileri, siparişi ve aboneliği yönetmek için işlenir. Kart bilgilerini yalnızca güvenli ödeme kuruluşunun alanına yaz.',
};

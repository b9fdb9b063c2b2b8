import { legalConfig } from '#core/config/legalConfig.ts';
import type { LegalSection } from './legalSection.ts';

const { company, contactEmail, website } = legalConfig;

export const terms: readonly LegalSection[] = [
  {
    heading: '1. Taraflar ve kapsam',
    body: `1.1 Bu koşullar, Corvela uygulamasını ve ona bağlı internet sayfalarını (“Hizmet”) kullanan kişi (“sen”) ile Hizmeti sunan ${company.sellerDisplayName} (“biz”) arasında geçerlidir.
1.2 Adresimiz: ${company.postalAddress}. Bize ${contactEmail} adresinden ve ${website} üzerinden ulaşabilirsin.
1.3 Hesap açarak bu koşulları kabul edersin. Gizlilik metni ayrı bir bilgilendirmedir; topluluk kuralları ile kabul edilebilir kullanım politikası bu koşulların parçasıdır.`,
  },
  {
    heading: '2. Hesap',
    body: `2.1 Hesap açmak için bulunduğun ülkede geçerli en düşük yaşa ulaşmış olman gerekir. Bu yaş kayıt sırasında doğum tarihin ve ülkenle denetlenir; Türkiye’den kayıt yalnızca yetişkinlere açıktır.
2.2 Verdiğin bilgiler doğru ve güncel olmalıdır. Parolanı kimseyle paylaşma; hesabında senden habersiz bir işlem görürsen bize hemen yaz.
2.3 Kullanıcı adın aynı zamanda profilinin adresidir. Sınırlı aralıklarla değiştirilebilir; başkasını taklit eden ya da yanıltan adlar geri alınabilir.
2.4 Herkesin tek bir kişisel hesabı olabilir. Hesap devredilemez ve satılamaz.`,
  },
  {
    heading: '3. İçeriğin ve verdiğin izin',
    body: `3.1 Paylaştığın metin, ses, görüntü ve dosyalar sana aittir.
3.2 Hizmeti çalıştırabilmemiz için bize, içeriğini saklama, iletme, biçimini uyarlama ve seçtiğin kişilere gösterme izni verirsin. Bu izin ücretsizdir, dünya çapında geçerlidir, yalnızca Hizmetin sunulmasıyla sınırlıdır ve içerik silindiğinde yedeklerin yenilenmesiyle birlikte sona erer.
3.3 Paylaştığın içeriği paylaşmaya hakkın olduğundan sen sorumlusun.`,
  },
  {
    heading: '4. Yasak davranışlar',
    body: `4.1 Hizmeti yasaya aykırı amaçlarla, başkalarına zarar vermek için ya da başkalarının haklarını çiğneyerek kullanamazsın.
4.2 Taciz, tehdit, nefret söylemi, çocukların istismarı, rıza dışı mahrem içerik, dolandırıcılık ve zararlı yazılım kesinlikle yasaktır.
4.3 Güvenlik önlemlerini aşmaya çalışmak, Hizmeti aşırı yüklemek ve verileri izinsiz toplamak yasaktır. Ayrıntılar kabul edilebilir kullanım politikasındadır.`,
  },
  {
    heading: '5. Denetim, şikâyet ve itiraz',
    body: `5.1 Kurallara aykırı içerik uygulamanın içinden bildirilebilir. Toplulukların kendi yöneticileri ve moderatörleri kendi alanlarında karar verir; Hizmetin tamamı için kararı biz veririz.
5.2 İhlalin ağırlığına göre içerik kaldırılabilir, bazı özellikler ya da hesap geçici veya kalıcı olarak kapatılabilir.
5.3 Hakkında alınan bir karara ${contactEmail} adresinden itiraz edebilirsin. İtirazı, ilk kararı vermeyen bir kişi inceler.`,
  },
  {
    heading: '6. Abonelikler ve ücretli özellikler',
    body: `6.1 Ücretli bir özelliğin fiyatı, vergisi, süresi ve yenilenme biçimi satın almadan önce gösterilir.
6.2 Abonelikler, sen iptal edene kadar dönem sonunda yenilenir. İptal ettiğinde ödediğin dönemin sonuna kadar özelliği kullanmaya devam edersin.
6.3 Cayma ve iade hakların, yaşadığın ülkenin tüketici mevzuatına göre saklıdır.`,
  },
  {
    heading: '7. Reklam ve yayıncı gelirleri',
    body: `7.1 Hizmetin bazı bölümlerinde reklam gösterilebilir; reklamlar reklam olduğu anlaşılacak biçimde işaretlenir.
7.2 Yayıncı programına katılanlara düşen pay, programın kendi koşullarına göre hesaplanır ve ödenir. Yapay izlenme, tıklama ya da üyelik üretmek programdan çıkarılma nedenidir.`,
  },
  {
    heading: '8. Hizmetin değişmesi ve sona ermesi',
    body: `8.1 Hizmet beta aşamasındadır; özellikler eklenebilir, değişebilir ya da kaldırılabilir. Seni önemli ölçüde etkileyen değişiklikleri önceden duyururuz.
8.2 Hesabını istediğin zaman ayarlardan kapatabilirsin.
8.3 Hizmeti tümüyle sona erdirirsek, verilerini indirebilmen için makul bir süre tanırız.`,
  },
  {
    heading: '9. Sorumluluk',
    body: `9.1 Hizmeti özenle sunarız, ancak kesintisiz ya da hatasız olacağını garanti edemeyiz.
9.2 Kasıt ve ağır kusurdan, yaşam ve sağlığa verilen zararlardan ve yasaların sınırlandırmaya izin vermediği hâllerden doğan sorumluluğumuz saklıdır. Bunların dışında yalnızca öngörülebilir, doğrudan zararlardan sorumluyuz.
9.3 Kullanıcıların birbirleriyle yaptığı anlaşmaların tarafı değiliz.`,
  },
  {
    heading: '10. Koşulların değişmesi, uygulanacak hukuk ve uyuşmazlıklar',
    body: `10.1 Bu koşullar değişirse yeni metni uygulamada gösterir ve devam etmeden önce onayını isteriz. Kabul etmezsen hesabını kapatabilirsin.
10.2 Türkiye Cumhuriyeti hukuku uygulanır; tüketici olarak yaşadığın ülkenin sana tanıdığı emredici haklar saklıdır.
10.3 Uyuşmazlıklarda tüketici hakem heyetlerine ve tüketici mahkemelerine başvurabilirsin.`,
  },
];

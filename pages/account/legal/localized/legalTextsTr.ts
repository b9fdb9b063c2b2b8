import type { LocalizedLegalTexts } from './localizedLegalTexts.ts';

export const legalTextsTr: LocalizedLegalTexts = {
  pledge: `## Topluluk sözümüz

Corvela’yı birlikte kuruyoruz; burada olan herkes şunlara söz verir.

1. **Saygı.** İnsanlara yüz yüzeymişim gibi davranırım.
2. **Güvenlik.** Kimseyi tehdit etmem, korkutmam ve hedef göstermem.
3. **Eşitlik.** Kimseyi kökeni, inancı, cinsiyeti, yönelimi ya da engeli yüzünden dışlamam.
4. **Rıza.** Hayır denildiğinde dururum.
5. **Gizlilik.** Başkasının bana emanet ettiğini paylaşmam.
6. **Çocukların korunması.** Çocuklara zarar veren hiçbir şeye sessiz kalmam.
7. **Dürüstlük.** Kendimi olduğum gibi tanıtır, bilerek yanlış bilgi yaymam.
8. **Emek.** Başkasının emeğini adıyla anarım.
9. **Ölçü.** Sohbeti boğmam, söz hakkını paylaşırım.
10. **Sorumluluk.** Hata yaptığımda kabul eder ve düzeltirim.
11. **Dayanışma.** Yardıma ihtiyacı olanı görür, gerektiğinde bildiririm.`,

  guidelines: `## Sıfır tolerans

Aşağıdaki yasaklar profillerde, mesajlarda, sesli odalarda, yayınlarda ve topluluk adlarında, yani her yerde geçerlidir.

| No | Yasak | Kapsam |
|---|---|---|
| 1 | Çocukların istismarı | Her türlü cinsel içerik, yaklaşma ve özendirme |
| 2 | Şiddet tehdidi | Kişilere ya da gruplara yönelik tehdit ve çağrı |
| 3 | Nefret söylemi | Kimliği yüzünden insanlıktan çıkarma ve dışlama |
| 4 | Rıza dışı mahrem içerik | Gerçek ya da üretilmiş görüntü ve ses |
| 5 | Terör | Örgütleme, övme ve kaynak sağlama |
| 6 | İnsan ticareti ve sömürü | Aracılık, ilan ve zorlama |

**Yaptırımlar** bir uyarı beklenmeden uygulanır:
- içerik kaldırılır
- hesap kapatılır
- aynı kişinin yeni hesapları engellenir
- gerektiğinde yetkili makamlara bildirilir

**Önlemler** mağdurun yanındadır:
- bildirimler önce incelenir
- bildiren kişi gizli tutulur
- kanıtlar yalnızca gerektiği kadar saklanır
- destek kuruluşlarının bilgileri gösterilir

## Yapay zekâ destekli denetim

**İlke:** Bir insanın hesabı hakkındaki kararı insan verir. Otomatik sistemler yalnızca incelemeye neyin önce alınacağını önerir.

**Gölge modu:** Otomatik inceleme şu anda yalnızca ölçüm için çalışır; kendi başına içerik kaldırmaz ve kimseyi cezalandırmaz.

**Hukuki dayanak:** İnceleme, kullanıcıların güvenliğindeki meşru menfaate dayanır. Yalnızca otomatik çözümlemeye dayanan bir sonuca itiraz edebilirsin.`,

  privacy: `## Otomatik içerik taraması

Herkese açık alanlara yüklenen görüntüler ve bağlantılar, bilinen zararlı içerikle eşleşip eşleşmediğini anlamak için taranabilir. Özel mesajların metni taranmaz.

Tarama hizmetini veren kuruluş adını, e-posta adresini, konuşmalarını ve arkadaş listeni **hiçbir zaman almaz**.

Eşleşme yoksa sonuç saklanmaz. Eşleşme varsa kanıt, inceleme ve itiraz bitene kadar, en çok 180 gün saklanır; yasanın daha uzun süre öngördüğü hâller saklıdır.`,
};

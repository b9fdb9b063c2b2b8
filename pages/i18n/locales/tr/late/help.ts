import type { Translation } from '../../../catalogues/catalogue.ts';
import type { help as english } from '../../en/late/help.ts';

export const help = {
  actions: 'Destek al',
  connected: 'Bağlı',
  'contact.answer': 'E-postayla yanıtlarız.',
  'contact.copied': 'Rapor kopyalandı. Yeniden bağlanınca gönderebilirsin.',
  'contact.copy': 'Çevrimdışı raporu kopyala',
  'contact.description': 'Açıklama',
  'contact.failed': 'Rapor hazırlanamadı. Tekrar dene.',
  'contact.hint': 'Tanılama bilgileri yalnızca sen dışa aktarınca hazırlanır.',
  'contact.received': 'Destek isteğin bize ulaştı.',
  'contact.required': 'Bir konu ve kısa bir açıklama yaz.',
  'contact.sending': 'Gönderiliyor…',
  'contact.subject': 'Konu',
  'contact.submit': 'Güvenle gönder',
  'contact.title': 'Bize yaz',
  'diagnostics.canceled': 'Dışa aktarma iptal edildi.',
  'diagnostics.export': 'Tanılamayı dışa aktar',
  'diagnostics.exported': 'Tanılama bilgileri dışa aktarıldı.',
  'diagnostics.exporting': 'Dışa aktarılıyor…',
  'diagnostics.failed': 'Tanılama bilgileri dışa aktarılamadı.',
  'diagnostics.hint': 'Kaydedilen JSON dosyasında giriş bilgileri ve özel mesajlar yer almaz.',
  'diagnostics.title': 'Tanılama',
  'legal.acceptableUse': 'Kabul edilebilir kullanım',
  'legal.guidelines': 'Topluluk kuralları',
  'legal.privacy': 'Gizlilik',
  'legal.terms': 'Koşullar',
  'legal.title': 'Hukuki belgeler',
  noMatch: 'Bu aramaya uyan yardım konusu yok.',
  offline: 'Çevrimdışı yardım',
  offlineHint:
    'Çevrimdışıyken de yardımı okuyabilir, rapor kopyalayabilir ve tanılama bilgilerini dışa aktarabilirsin.',
  resetSearch: 'Tüm konuları görmek için aramayı temizle.',
  search: 'Yardımda ara',
  'topic.communities.steps':
    '“Keşfet”te herkese açık toplulukları bulursun. Bazıları seni hemen alır, bazıları önce sorar.\nBiri seni davet mi etti? Bağlantısına bas ya da “Topluluklar”da “Davetim var”ı seçip oraya yapıştır. Artık çalışmıyorsa yenisini iste.\nOkuyabiliyor ama yazamıyor musun? O zaman yalnızca göz atıyorsun: önce katıl. Bazı kanallarda yalnızca topluluğu yönetenler yazar.\nTopluluk senin mi? Adının yanındaki menü, değiştirebileceğin her şeye götürür.',
  'topic.communities.summary': 'Birini bul, katıl ve sohbete karış.',
  'topic.communities.title': 'Topluluklar',
  'topic.communities.words':
    'grup, sunucu, kanal, katıl, davet bağlantısı, davet, ayrıl, üyeler, roller, moderatör, keşfet',
  'topic.direct-messages.steps':
    'Enter mesajını gönderir, Shift + Enter yeni satıra geçer.\nArkadaşın olmayan biri ilk mesajını istek olarak alabilir. Kabul edince yazışmaya devam edebilirsin.\nBirine yazamıyor musun? Belki yalnızca arkadaşlarından mesaj alıyordur. Arkadaşlık isteği işe yarayabilir.\nBiri seni rahatsız mı ediyor? Sohbetin üstündeki menüyü aç: orada onu sessize alabilir, engelleyebilir ya da şikâyet edebilirsin. Bundan haberi olmaz.\nSana kimin yazabileceğini gizlilik ayarlarında sen seçersin.',
  'topic.direct-messages.summary': 'Yaz ve sana kimin yazacağını seç.',
  'topic.direct-messages.title': 'Direkt mesajlar',
  'topic.direct-messages.words':
    'dm, sohbet, yaz, gönder, istek, engelle, sessize al, şikâyet, yabancı, spam, taciz, özel',
  'topic.export-diagnostics.steps':
    'Bu sayfada “Tanılamayı dışa aktar”ı ve dosyanın yerini seç.\nİçine bir bak: düz metindir. Parolalar, anahtarlar ve özel mesajlar içinde yoktur.\nÖnce bize yaz, dosyayı biz isteyince gönder. Asla parola, kod ya da özel mesaj ekleme.',
  'topic.export-diagnostics.summary': 'Neyin ters gittiğini bize gösteren dosya.',
  'topic.export-diagnostics.title': 'Tanılamayı dışa aktar',
  'topic.export-diagnostics.words': 'günlük, kayıt, log, dosya, json, kaydet, teknik ayrıntılar',
  'topic.feed.steps':
    'Ana sayfa, topluluklarından bahsetmeleri, yanıtları ve gönderileri gösterir. “Takip ettiklerin” sekmesinde yalnızca takip ettiğin kişiler kalır.\nHenüz bir şey yok mu? Bir topluluğa katıl ya da birini takip et, gönderileri burada görünür.\nÇok mu fazla? “Filtrele” yalnızca okunmamış, kaydedilmiş ya da bugünkü gönderileri gösterir.\nGönderideki yer imi onu sonrası için saklar. “Yer imleri”nde yeniden bulursun.\nBir gönderi kanalında yalnızca o kanalı okuyabildiğin sürece açılır.',
  'topic.feed.summary': 'Yenilikleri gör, önemli olanı sakla.',
  'topic.feed.title': 'Akış',
  'topic.feed.words': 'ana sayfa, gönderi, bahsetme, takip, yer imi, kaydedilen, filtre, boş, haberler',
  'topic.getting-started.steps':
    'Solda gidebileceğin yerler var: “Ana sayfa” yenilikleri gösterir, “Mesajlar” sen ve arkadaşların içindir, “Topluluklar”da gruplarla buluşursun.\nBirini mi arıyorsun? “Arkadaşlar”ı aç ve adını yaz.\nÜstteki arama, nerede olursan ol insanları, toplulukları, kanalları ve yardımı bulur.\nAdın, parolan, dil ve görünüm ayarlarda. Sol alttaki dişli onları açar.',
  'topic.getting-started.summary': 'Yolunu ve arkadaşlarını bul.',
  'topic.getting-started.title': 'Başlarken',
  'topic.getting-started.words':
    'başla, yeniyim, ilk adımlar, arkadaş bul, hesap, profil, şifre, parola, e-posta, dil, ayarlar, karanlık mod',
  'topic.install-update.steps':
    'Güncelleme ayarlarını aç. Orada sürümünü görür, daha yenisini ararsın.\nYenisi varsa oradan indir ve kurmak için yeniden başlat. Yazıp henüz göndermediklerin kaybolmaz.\nCorvela kendini güncelleyemiyor mu? En yeni sürümü {{website}} adresinden indir ve eskisinin üstüne kur.\nWindows dosyaya güvenip güvenmediğini mi soruyor? Yalnızca {{website}} adresinden geldiyse kabul et.',
  'topic.install-update.summary': 'En yeni sürümü güvenle edin.',
  'topic.install-update.title': 'Kurulum ve güncelleme',
  'topic.install-update.words': 'yükselt, yeni sürüm, indir, kurulum dosyası, windows, yeniden kur',
  'topic.report-problem.steps':
    'Ne yaptığını, ne beklediğini ve onun yerine ne olduğunu yaz. Parolaları ve özel mesajları yazma.\nBağlıyken isteğin bize hemen ulaşır. Ulaşıp ulaşmadığını bu sayfa söyler, biz de e-postayla yanıtlarız.\nBağlantı mı yok? Raporunu kopyala. Sen gönderene kadar kimseye ulaşmaz.\nGönderilemiyor mu? {{email}} adresine yaz. Tanılama bilgilerini eklemeden önce gözden geçir.',
  'topic.report-problem.summary': 'Ne olduğunu anlat, yardım edelim.',
  'topic.report-problem.title': 'Sorun bildir',
  'topic.report-problem.words': 'destek, iletişim, hata, geri bildirim, şikâyet, e-posta, size yazmak, insan',
  'topic.troubleshooting.steps':
    'Bağlantı mı yok? Pencerenin üst kısmı söyler. Mesajların bekler ve kendiliğinden gider.\nBir şey mi takıldı? Corvela’dan çık ve yeniden başlat. Kapatınca pencere yalnızca gizleniyorsa tepsideki simgeden çık.\nBildirim gelmiyor mu? “Rahatsız etme”nin kapalı olduğuna ve sisteminin Corvela bildirimlerine izin verdiğine bak.\nHâlâ düzelmedi mi? Gelişmiş ayarlardan güvenli modda yeniden başlat. Corvela o zaman yalnızca temel özelliklerle çalışır.\nHiçbiri işe yaramazsa ne yaptığını ve ne gördüğünü bize yaz.',
  'topic.troubleshooting.summary': 'Bir şey takılınca ya da ulaşmayınca.',
  'topic.troubleshooting.title': 'Sorun giderme',
  'topic.troubleshooting.words':
    'çökme, çöktü, dondu, yavaş, bozuk, çevrimdışı, bağlantı yok, internet, bildirim gelmiyor, yüklenmiyor, yeniden başlat, güvenli mod',
  'topic.voice-screen-share.steps':
    'Kimse seni duymuyor mu? Odadaki mikrofonuna bak: üstü çiziliyse kapalıdır.\nAçık ama yine de duyan yok mu? Ses ayarlarında dene. Çubuk oynamıyorsa başka bir mikrofon seç ya da sisteminin ayarlarında Corvela’ya izin ver.\nKimseyi duymuyor musun? Odadaki kulaklığın üstü çizili mi diye bak ve ses ayarlarında deneme sesini çal.\nEkranını göstermek için önce odaya katıl. Tüm ekran yerine tek bir pencere paylaş ki mesajlarını ya da parolalarını kimse görmesin.\nDurdurana ya da ayrılana kadar paylaşırsın. Başkaları gördüklerini ve duyduklarını kaydedebilir.',
  'topic.voice-screen-share.summary': 'Seni duyan yok ya da sen kimseyi duymuyorsun.',
  'topic.voice-screen-share.title': 'Ses ve ekran paylaşımı',
  'topic.voice-screen-share.words':
    'mikrofon, kulaklık, hoparlör, ses, kamera, arama, yankı, sessiz, beni duymuyorlar, siyah ekran',
  topics: 'Yardım konuları',
} satisfies Translation<typeof english>;

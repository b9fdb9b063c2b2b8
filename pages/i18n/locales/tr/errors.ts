import type { Translation } from '../../catalogues/catalogue.ts';
import type { errors as english } from '../en/errors.ts';

export const errors = {
  'attachment.blockedBody': 'Bu ek güvenli biçimde gösterilemiyor.',
  'attachment.blockedTitle': 'Ek kullanılamıyor',
  'attachment.pendingBody': 'Bu görsel gösterilmeden önce kontrol ediliyor.',
  'attachment.pendingTitle': 'Ek taranıyor',
  'attachment.retry': 'Güvenlik kontrolünü tekrarla',
  'attachment.retryFailed': 'Ek kontrol edilemedi. Birazdan tekrar dene.',
  'attachment.retrying': 'Kontrol ediliyor…',
  'recovery.continue': 'Normal devam et',
  'recovery.crashBody':
    'Corvela daha önce çökmüş. Oturumun yerinde duruyor. Günlükleri dışa aktarırsan kişisel bilgiler gizli kalır.',
  'recovery.detected': 'Algılandı',
  'recovery.exportLogs': 'Günlükleri dışa aktar',
  'recovery.footnote':
    'Parolalar, jetonlar, çerezler, kimlik doğrulama bilgileri ve gizli veriler dışa aktarmadan önce gizlenir.',
  'recovery.kicker': 'Kurtarma',
  'recovery.logId': 'Günlük kimliği',
  'recovery.resetSettings': 'Yerel ayarları sıfırla',
  'recovery.safeMode': 'Güvenli mod',
  'recovery.title': 'Corvela önceki bir sorunu atlattı',
  'recovery.type': 'Tür',
  'recovery.uncleanBody':
    'Corvela geçen sefer düzgün kapanmamış olabilir. Normal devam et ya da isteğe bağlı hizmetler duraklatılmış olarak başlat.',
  'startup.body':
    'Mesajların ve ayarların güvende. Yeniden başlat ya da isteğe bağlı hizmetler duraklatılmış olarak başlat.',
  'startup.clearRecovery': 'Kurtarma kaydını sil',
  'startup.copyDetails': 'Destek bilgilerini kopyala',
  'startup.copyDetailsHint': 'Destek ekibi için kısa, kişisel bilgileri gizlenmiş bir özet kopyalar.',
  'startup.copyFailed': 'Destek bilgileri kopyalanamadı. Bunun yerine günlükleri dışa aktarmayı dene.',
  'startup.detailsCopied': 'Destek bilgileri kopyalandı',
  'startup.developerDiagnostics': 'Geliştirici tanılaması (yalnızca yerel geliştirme)',
  'startup.exportFailed': 'Günlükler dışa aktarılamadı. Bunun yerine destek bilgilerini kopyala.',
  'startup.exportLogs': 'Günlükleri dışa aktar',
  'startup.exportLogsHint': 'Kişisel bilgileri gizlenmiş günlükleri bu cihazda bir dosyaya kaydeder.',
  'startup.guidanceBody':
    'Önce yeniden başlat. İşe yaramazsa güvenli modu aç ya da destek bilgilerini ekibimize gönder.',
  'startup.guidanceTitle': 'Neler yapabilirsin?',
  'startup.kicker': 'Başlangıç',
  'startup.logsExported': 'Günlükler dışa aktarıldı',
  'startup.recordSaved': 'Kişisel bilgileri gizlenmiş bir kurtarma kaydı bu cihaza kaydedildi.',
  'startup.recoveryCleared': 'Kurtarma kaydı silindi',
  'startup.restart': 'Corvela’yı yeniden başlat',
  'startup.safeMode': 'Güvenli modda başlat',
  'startup.safeModeHint': 'Corvela’yı isteğe bağlı hizmetler duraklatılmış olarak başlatır.',
  'startup.title': 'Corvela başlatılamadı',
} satisfies Translation<typeof english>;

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
  'phone.optional': 'Hesap güvenliği için önerilir. Bu adımı atlayıp sonra Ayarlar’dan dönebilirsin.',
  'phone.optionalSettings': 'Hesap güvenliği için önerilir. Bu adım isteğe bağlıdır.',
  'phone.title': 'Telefon doğrulaması',
  'phone.unavailable': 'Telefon doğrulaması şu anda kullanılamıyor.',
  'quickLock.body': 'Oturumun açık kalıyor. Kilidi açana kadar mesajların gizli.',
  'quickLock.eyebrow': 'Hızlı kilit',
  'quickLock.password': 'Hesap parolası',
  'quickLock.title': 'Corvela kilitli',
  'quickLock.unlock': 'Kilidi aç',
  'quickLock.wrongPassword': 'Bu parola yanlış.',
} satisfies Translation<typeof english>;

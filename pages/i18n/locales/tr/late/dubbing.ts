import type { Translation } from '../../../catalogues/catalogue.ts';
import type { dubbing as english } from '../../en/late/dubbing.ts';

export const dubbing = {
  about:
    'Yalnızca kendi sesini kaydet. Corvela, örnekleri sahiplik doğrulaması ve eğitim için ElevenLabs’a gönderir. En az 30 dakika gerekir. Her yayın için ayrıca onay istenir.',
  begin: 'Kuruluma başla',
  challenge: 'Doğrulama metnini al',
  failed: 'Adım tamamlanamadı. Mikrofon erişimini kontrol et veya tekrar dene.',
  language: 'Sesinin dili',
  notOpen: 'Dublaj henüz sana açık değil.',
  read: 'Görseldeki metni kendi sesinle yüksek sesle oku.',
  ready: 'Sesin dublaja hazır.',
  record: 'Kaydet',
  refresh: 'Durumu kontrol et',
  remove: 'Sesimi kaldır',
  removeAsk: 'Ses modelin ve örneklerin kaldırılsın mı?',
  send: 'Kaydı gönder',
  stop: 'Kaydı durdur',
  title: 'Dublaj sesini ayarla',
  train: 'Sesi eğit',
} satisfies Translation<typeof english>;

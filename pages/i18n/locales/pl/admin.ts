import type { Translation } from '../../catalogues/catalogue.ts';
import type { admin as english } from '../en/admin.ts';

export const admin = {
  'panel.checkingAccess': 'Sprawdzamy dostęp…',
  'panel.name': 'Panel administracyjny',
  'panel.open': 'Otwórz panel administracyjny',
  'panel.openTitle': 'Otwórz centrum operacyjne',
  'panel.operationsCenter': 'Centrum operacyjne',
  'verificationQueue.decisionReason': 'Poufne uzasadnienie decyzji (co najmniej 10 znaków)',
  'verificationQueue.empty': 'Żadna prośba nie czeka.',
  'verificationQueue.loadFailed': 'Nie udało się wczytać kolejki weryfikacji.',
  'verificationQueue.loading': 'Wczytujemy prośby…',
  'verificationQueue.noReason': 'Bez uzasadnienia',
  'verificationQueue.private': 'Te prośby widzą tylko osoby, które je sprawdzają.',
  'verificationQueue.reject': 'Odrzuć prośbę',
  'verificationQueue.restricted': 'Nie masz dostępu do próśb o weryfikację.',
  'verificationQueue.saved': 'Zapisano decyzję',
  'verificationQueue.saveFailed': 'Nie udało się zapisać decyzji.',
  'verificationQueue.title': 'Prośby o weryfikację',
} satisfies Translation<typeof english>;

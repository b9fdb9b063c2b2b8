import type { Translation } from '../../catalogues/catalogue.ts';
import type { admin as english } from '../en/admin.ts';

export const admin = {
  'panel.checkingAccess': 'Controllo dell’accesso…',
  'panel.name': 'Pannello admin',
  'panel.open': 'Apri pannello admin',
  'panel.openTitle': 'Apri il centro operativo',
  'panel.operationsCenter': 'Centro operativo',
  'verificationQueue.decisionReason': 'Motivo riservato della decisione (almeno 10 caratteri)',
  'verificationQueue.empty': 'Nessuna richiesta in attesa.',
  'verificationQueue.loadFailed': 'Non riusciamo a caricare le richieste di verifica.',
  'verificationQueue.loading': 'Caricamento delle richieste…',
  'verificationQueue.noReason': 'Nessun motivo indicato',
  'verificationQueue.private': 'Solo chi le esamina può vedere queste richieste.',
  'verificationQueue.reject': 'Rifiuta richiesta',
  'verificationQueue.restricted': 'Non hai accesso alle richieste di verifica.',
  'verificationQueue.saved': 'Decisione salvata',
  'verificationQueue.saveFailed': 'Non è stato possibile salvare la decisione.',
  'verificationQueue.title': 'Richieste di verifica',
} satisfies Translation<typeof english>;

/*
 * Supplies the Spanish wording for the admin panel entry points and for the queue of verification
 * requests. The English object is imported as a type, so it adds nothing at runtime and serves to
 * check this one at compile time.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { admin as english } from '../en/admin.ts';

/**
 * Dots are part of flat key names, not nesting. Loading, empty, restricted and load failure have
 * separate texts, so an empty queue is not mistaken for a failed one. The 10 character minimum for
 * the reason is plain text here and must agree with the rule that enforces it.
 */
export const admin = {
  'panel.checkingAccess': 'Comprobando acceso…',
  'panel.name': 'Panel de admin',
  'panel.open': 'Abrir panel de admin',
  'panel.openTitle': 'Abrir el centro de operaciones',
  'panel.operationsCenter': 'Centro de operaciones',
  'verificationQueue.decisionReason': 'Motivo privado de la decisión (al menos 10 caracteres)',
  'verificationQueue.empty': 'No hay solicitudes pendientes.',
  'verificationQueue.loadFailed': 'No se pudo cargar la cola de verificación.',
  'verificationQueue.loading': 'Cargando solicitudes…',
  'verificationQueue.noReason': 'Sin motivo',
  'verificationQueue.private': 'Solo quienes revisan pueden ver estas solicitudes.',
  'verificationQueue.reject': 'Rechazar solicitud',
  'verificationQueue.restricted': 'No tienes acceso a las solicitudes de verificación.',
  'verificationQueue.saved': 'Decisión guardada',
  'verificationQueue.saveFailed': 'No se pudo guardar la decisión.',
  'verificationQueue.title': 'Solicitudes de verificación',
} satisfies Translation<typeof english>;

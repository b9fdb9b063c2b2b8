import type { Translation } from '../../catalogues/catalogue.ts';
import type { account as english } from '../en/account.ts';

export const account = {
  'linking.AUTH_IDENTITY_ALREADY_LINKED': 'Esta cuenta ya está vinculada a una cuenta de Corvela.',
  'linking.AUTH_LINKING_DISABLED': 'La vinculación de cuentas está desactivada. Inténtalo más tarde.',
  'linking.AUTH_NETWORK_ERROR': 'Comprueba tu conexión e inténtalo de nuevo.',
  'linking.AUTH_RATE_LIMITED': 'Demasiados intentos. Espera un momento y vuelve a probar.',
  'linking.AUTH_SESSION_FAILED': 'Tu sesión ha caducado. Vuelve a iniciar sesión.',
  'linking.connecting': 'Completa la vinculación en tu navegador.',
  'linking.disconnected': 'Se desvinculó la cuenta.',
  'linking.failure': 'No se pudo iniciar la vinculación. Inténtalo de nuevo.',
  'linking.unavailable': 'No disponible por ahora',
  'phone.optional': 'Recomendado para la seguridad de tu cuenta. Puedes saltarte este paso y volver a él en Ajustes.',
  'phone.optionalSettings': 'Recomendado para la seguridad de tu cuenta. Este paso es opcional.',
  'phone.title': 'Verificación del teléfono',
  'phone.unavailable': 'La verificación del teléfono no está disponible por ahora.',
  'quickLock.body': 'Tu sesión sigue abierta. Tus mensajes quedan ocultos hasta que desbloquees.',
  'quickLock.eyebrow': 'Bloqueo rápido',
  'quickLock.password': 'Contraseña de la cuenta',
  'quickLock.title': 'Corvela está bloqueado',
  'quickLock.unlock': 'Desbloquear',
  'quickLock.wrongPassword': 'Esta contraseña no es correcta.',
} satisfies Translation<typeof english>;

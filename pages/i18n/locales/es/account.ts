/*
 * Provides the Spanish text for account linking, phone verification, quick lock, sessions and a
 * support window, checked against the English `account` object. Both imports are type-only and
 * vanish from the emitted code, so loading the Spanish text does not load the English through
 * them. The English constant is imported as `english` because this file exports its own `account`,
 * and the two names would clash. At the end, `satisfies` compares the object with what
 * `Translation` derives from the English type, so a mismatch shows up at compile time and not on
 * screen.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { account as english } from '../en/account.ts';

/**
 * Keys and `{{…}}` tokens are identifiers, not text, and stay untranslated: `support.account.body`
 * needs `{{link}}`, three other bodies need `{{email}}`, and `support.website` needs
 * `{{website}}`. A support topic is a `.title` and `.body` pair under one slug, and `\n` separates
 * the paragraphs of a body; `support.account.body` has two breaks, so three paragraphs. Some
 * sentences state commitments, such as the 30-day limit in `support.privacy.body`, so editing them
 * changes more than style. `satisfies` checks the shape without replacing the object's own
 * inferred type, as an annotation would.
 */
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
  'phone.recommended': 'Recomendado para la seguridad de tu cuenta. Este paso es opcional.',
  'phone.recommendedLater':
    'Recomendado para la seguridad de tu cuenta. Puedes saltarte este paso y volver a él en los ajustes.',
  'phone.title': 'Verificación del teléfono',
  'phone.unavailable': 'La verificación del teléfono no está disponible por ahora.',
  'quickLock.body': 'Tu sesión sigue abierta. Tus mensajes quedan ocultos hasta que desbloquees.',
  'quickLock.eyebrow': 'Bloqueo rápido',
  'quickLock.noPassword': '¿No tienes contraseña? Cierra sesión y vuelve a entrar como siempre.',
  'quickLock.password': 'Contraseña de la cuenta',
  'quickLock.title': 'Corvela está bloqueada',
  'quickLock.unlock': 'Desbloquear',
  'quickLock.wrongPassword': 'Esta contraseña no es correcta.',
  'refusal.EXPORT_EXPIRED': 'Esta copia ya no es válida. Pide una nueva.',
  'refusal.EXPORT_FAILED': 'Corvela no pudo preparar la copia de tus datos.',
  'refusal.OWNED_COMMUNITIES': 'Primero cede las comunidades que son tuyas.',
  'sessions.confirmOthers': '¿Cerrar todas las demás sesiones de esta cuenta?',
  'sessions.current': 'Sesión actual',
  'sessions.desktop': 'Aplicación de escritorio',
  'sessions.empty': 'No hay sesiones abiertas.',
  'sessions.end': 'Cerrar sesión',
  'sessions.ended': 'La sesión está cerrada.',
  'sessions.endedLater':
    'Todas las demás están cerradas. En los dispositivos donde Corvela siga en uso puede tardar un poco en notarse.',
  'sessions.endFailed': 'No se pudo cerrar la sesión. Actualiza la lista e inténtalo de nuevo.',
  'sessions.endOthers': 'Cerrar todas las demás',
  'sessions.intro': 'Mira en qué dispositivos está abierta tu cuenta.',
  'sessions.lastUsed': 'Último uso',
  'sessions.loadFailed': 'No se pudieron cargar las sesiones. Inténtalo de nuevo.',
  'sessions.loading': 'Cargando sesiones…',
  'sessions.password': 'Contraseña actual',
  'sessions.passwordIntro':
    'Vuelve a escribir tu contraseña para continuar con esta acción delicada para la seguridad.',
  'sessions.passwordUnavailable': 'La comprobación no está disponible por ahora. Inténtalo de nuevo en un momento.',
  'sessions.retry': 'Reintentar',
  'sessions.signedOut': 'Inicia sesión para ver tus sesiones.',
  'sessions.title': 'Sesiones abiertas',
  'sessions.unknownBrowser': 'Navegador desconocido',
  'sessions.unknownDevice': 'Dispositivo desconocido',
  'sessions.web': 'Web',
  'sessions.wrongPassword': 'La contraseña no coincide. Puedes volver a intentarlo.',
  'support.account.body':
    'Si no recuerdas tu contraseña, elige una nueva con «{{link}}» en la pantalla de inicio de sesión. Si el enlace no llega en unos minutos, mira en la carpeta de spam.\nSi no te ha llegado el correo de confirmación, puedes pedir otro en la pantalla de registro. Solo sirve el enlace más reciente.\nSi ya no tienes acceso a tu aplicación de autenticación, escríbenos desde el correo de tu cuenta. No envíes nunca tus códigos.',
  'support.account.title': 'Cuenta e inicio de sesión',
  'support.age-policy.body':
    'La edad mínima depende de tu país. En Turquía solo pueden registrarse personas adultas.\nLa verificación oficial de edad aún no está abierta. No envíes un documento de identidad a nadie que diga escribir en nuestro nombre.\nSi tu edad te ha bloqueado por error, puedes pedir una revisión.',
  'support.age-policy.title': 'Edad mínima',
  'support.closeAria': 'Cerrar la información de ayuda',
  'support.contact': 'Escríbenos',
  'support.content-appeals.body':
    'Si no puedes usar la aplicación, denuncia contenido dañino por correo, con su enlace y una breve descripción.\nSi no estás de acuerdo con una decisión sobre ti, escribe su fecha y por qué crees que es un error. La revisa alguien que no tomó la primera decisión.\nEn reclamaciones por derechos de autor, marcas o derechos personales, añade lo que demuestra que el derecho es tuyo.',
  'support.content-appeals.title': 'Denuncias, recursos y derechos',
  'support.contentAria': 'Información de ayuda',
  'support.email-preferences.body':
    'Puedes dejar el boletín con el enlace al pie de cada correo o en los ajustes.\nLos correos sobre seguridad y tu cuenta seguirán llegando mientras la cuenta exista.',
  'support.email-preferences.title': 'Boletín y preferencias de correo',
  'support.howTo':
    'Escribe «Corvela» y el tipo de solicitud en el asunto. Cuenta en pocas palabras qué ha pasado, en qué dispositivo y a qué hora más o menos. Si se trata de una cuenta, escribe desde el correo de esa cuenta.',
  'support.intro': 'No hace falta iniciar sesión para pedir ayuda, consultar sobre tus datos o denunciar un contenido.',
  'support.privacy.body':
    'Envía a {{email}} tus solicitudes sobre datos personales según la KVKK. Respondemos en un máximo de 30 días.\nPuedes eliminar tu cuenta en los ajustes después de iniciar sesión. Si no puedes entrar, escríbenos desde el correo de la cuenta.',
  'support.privacy.title': 'Datos personales y eliminación de la cuenta',
  'support.security.body':
    'Si crees que otra persona ha entrado en tu cuenta, cambia la contraseña enseguida, cierra las demás sesiones en los ajustes y avísanos.\nSi has encontrado una vulnerabilidad, envía los detalles solo a {{email}} y no los compartas con nadie hasta que la hayamos corregido.',
  'support.security.title': 'Seguridad de la cuenta y vulnerabilidades',
  'support.social-sign-in.body':
    'Estos botones abren la página de acceso en tu navegador. Al terminar, te pide volver a Corvela: acéptalo y listo.\nSi la cuenta está vinculada a otra cuenta de Corvela, entra primero con esa y gestiona las cuentas vinculadas en los ajustes.',
  'support.social-sign-in.title': 'Entrar con Steam, Google y Apple',
  'support.support-scope.body':
    'Ayudamos con la cuenta, los pagos, la seguridad y los problemas de la aplicación. Para las normas de una comunidad, escribe a sus admins; para lo demás, a {{email}}.\nCorvela no es un servicio de emergencias. Si alguien está en peligro, llama al 112 o al número de emergencias de tu país.',
  'support.support-scope.title': 'En qué ayudamos',
  'support.title': 'Centro de ayuda de Corvela',
  'support.warning':
    'Abrir esta ventana no envía nada. No envíes nunca una contraseña, un código de un solo uso, una clave de recuperación, datos de pago ni documentos de identidad innecesarios.',
  'support.website': 'Web de la empresa: {{website}}',
} satisfies Translation<typeof english>;

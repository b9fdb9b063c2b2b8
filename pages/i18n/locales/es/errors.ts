/*
 * Gathers the Spanish wording for three kinds of trouble: attachments that are still being checked
 * or are blocked, recovery after an earlier crash or unclean exit, and a failed start. The
 * recovery and startup groups both offer safe mode and log export, so their terms should stay
 * consistent. Values are constant strings, and the English import is used as a type for checking
 * and leaves no runtime dependency.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { errors as english } from '../en/errors.ts';

/**
 * The two startup failure messages point at each other: when copying the support details fails,
 * the user is sent to log export, and when export fails, to copying. Dropping or renaming one
 * action therefore affects the other's message. Recovery has two bodies because the claims differ:
 * crashBody states that the window failed, while uncleanBody says just that the app may not have
 * closed properly. The promises about what is stripped from exported logs describe behaviour, so
 * they must change together with it.
 */
export const errors = {
  'attachment.blockedBody': 'Este adjunto no se puede mostrar de forma segura.',
  'attachment.blockedTitle': 'Adjunto no disponible',
  'attachment.pendingBody': 'Estamos comprobando esta imagen antes de mostrarla.',
  'attachment.pendingTitle': 'Comprobando adjunto',
  'attachment.retry': 'Repetir comprobación',
  'attachment.retryFailed': 'No se pudo comprobar el adjunto. Inténtalo de nuevo en un momento.',
  'attachment.retrying': 'Comprobando…',
  'recovery.continue': 'Continuar con normalidad',
  'recovery.crashBody':
    'La ventana de Corvela falló la última vez. Tu sesión está intacta. Si exportas los registros, el diagnóstico va sin datos sensibles.',
  'recovery.detected': 'Detectado',
  'recovery.exportLogs': 'Exportar registros',
  'recovery.footnote':
    'Antes de exportar se quitan contraseñas, tokens, cookies, cabeceras de autenticación y secretos privados.',
  'recovery.kicker': 'Recuperación',
  'recovery.logId': 'ID del registro',
  'recovery.resetSettings': 'Restablecer ajustes locales',
  'recovery.safeMode': 'Modo seguro',
  'recovery.title': 'Corvela se ha recuperado de un problema anterior',
  'recovery.type': 'Tipo',
  'recovery.uncleanBody':
    'Puede que Corvela no se cerrara bien la última vez. Continúa con normalidad o empieza con los servicios opcionales en pausa.',
  'startup.body':
    'Tus mensajes y ajustes están a salvo. Vuelve a empezar o hazlo con los servicios opcionales en pausa.',
  'startup.clearRecovery': 'Borrar registro de recuperación',
  'startup.copyDetails': 'Copiar datos para soporte',
  'startup.copyDetailsHint': 'Copia un breve resumen para soporte, sin datos sensibles.',
  'startup.copyFailed': 'No se pudieron copiar los datos para soporte. Prueba a exportar los registros.',
  'startup.detailsCopied': 'Datos para soporte copiados',
  'startup.developerDiagnostics': 'Diagnóstico de desarrollo (solo en desarrollo local)',
  'startup.exportFailed': 'No se pudieron exportar los registros. Copia los datos para soporte.',
  'startup.exportLogs': 'Exportar registros',
  'startup.exportLogsHint': 'Guarda los registros sin datos sensibles en un archivo de este dispositivo.',
  'startup.guidanceBody':
    'Primero reinicia. Si no ayuda, abre el modo seguro o envía los datos para soporte a nuestro equipo.',
  'startup.guidanceTitle': 'Qué puedes hacer',
  'startup.kicker': 'Inicio',
  'startup.logsExported': 'Registros exportados',
  'startup.recordSaved': 'Se guardó en este dispositivo un registro de recuperación sin datos sensibles.',
  'startup.recoveryCleared': 'Registro de recuperación borrado',
  'startup.restart': 'Reiniciar Corvela',
  'startup.safeMode': 'Iniciar en modo seguro',
  'startup.safeModeHint': 'Inicia Corvela con los servicios opcionales en pausa.',
  'startup.title': 'Corvela no pudo iniciarse',
} satisfies Translation<typeof english>;

/*
 * Holds the wording of the screen for a connection failure at startup: what went wrong, a report
 * ID to copy, a retry and a way to get support. It is plain data, checked at compile time against
 * the type of its English counterpart.
 */
import type { Translation } from '../../../catalogues/catalogue.ts';
import type { startup as english } from '../../en/builtIn/startup.ts';

/**
 * The support sentence is split in three so that its middle can be a link: supportBefore,
 * supportLink, supportAfter. Joined, they read "… envía el ID del informe a soporte. El informe no
 * contiene …". The trailing space of the first part and the leading full stop of the last are
 * therefore needed.
 */
export const startup = {
  'startup.copyFailed': 'Support details could not be copied. Try exporting the logs instead.',
  'startup.copyRecord': 'Copiar informe',
  'startup.detailsCopied': 'Support details copied',
  'startup.failureBody': 'Algo ha fallado al conectar. Tus datos están a salvo, no se ha borrado nada.',
  'startup.failureTitle': 'Corvela no se ha podido abrir',
  'startup.reason.local': 'No se pueden leer los datos locales',
  'startup.reason.timeout': 'La conexión ha tardado demasiado',
  'startup.reason.unknown': 'Error desconocido',
  'startup.reason.version': 'Versiones incompatibles',
  'startup.reasonLabel': 'MOTIVO',
  'startup.recordCopied': 'Informe copiado',
  'startup.recordLabel': 'ID DEL INFORME',
  'startup.retry': 'Reintentar',
  'startup.retryAgain': 'Sigue fallando: prueba el modo seguro',
  'startup.safeModeShort': 'Modo seguro',
  'startup.supportAfter': '. El informe no contiene contraseñas, tokens ni mensajes privados.',
  'startup.supportBefore': 'Si el problema continúa, envía el ID del informe a ',
  'startup.supportLink': 'soporte',
} satisfies Translation<typeof english>;

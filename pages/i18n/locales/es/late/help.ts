/*
 * Supplies the Spanish wording of the help page: the contact form, diagnostics export, legal
 * links, search messages and a set of help articles. An article is spread over four flat keys that
 * share a topic prefix: title, summary, steps and words. The steps are the body, and the words
 * list everyday terms a reader might use for the subject, such as "no me oyen" for voice trouble.
 * The interface labels and the articles refer to the same actions, so they need to be kept in
 * agreement. The English object is used as a type, to check this one at compile time.
 */
import type { Translation } from '../../../catalogues/catalogue.ts';
import type { help as english } from '../../en/late/help.ts';

/**
 * In a steps value the newline escape separates paragraphs: the communities article has three of
 * them and so four paragraphs. Words values are lists separated by commas, so a term cannot itself
 * contain a comma. Articles quote interface labels in guillemets; «Exportar diagnóstico depurado»
 * repeats diagnostics.export, and renaming that label alone would leave the article naming a
 * button that no longer exists. The install-update steps contain {{website}} twice, so both
 * occurrences need a value, while the report-problem steps use {{email}}. The hyphenated topic
 * part of a key is an identifier and stays untranslated.
 */
export const help = {
  actions: 'Obtener ayuda',
  connected: 'Conectado',
  'contact.answer': 'Respondemos por correo.',
  'contact.copied': 'Informe copiado. Podrás enviarlo cuando vuelva la conexión.',
  'contact.copy': 'Copiar informe sin conexión',
  'contact.description': 'Descripción',
  'contact.failed': 'No se pudo preparar el informe. Inténtalo de nuevo.',
  'contact.hint': 'El diagnóstico solo se prepara si tú lo exportas.',
  'contact.received': 'Hemos recibido tu solicitud.',
  'contact.required': 'Escribe un asunto y una breve descripción.',
  'contact.sending': 'Enviando…',
  'contact.subject': 'Asunto',
  'contact.submit': 'Enviar de forma segura',
  'contact.title': 'Escríbenos',
  'diagnostics.canceled': 'Exportación cancelada.',
  'diagnostics.export': 'Exportar diagnóstico depurado',
  'diagnostics.exported': 'Diagnóstico exportado.',
  'diagnostics.exporting': 'Exportando…',
  'diagnostics.failed': 'No se pudo exportar el diagnóstico.',
  'diagnostics.hint': 'El archivo JSON no incluye credenciales ni mensajes privados.',
  'diagnostics.title': 'Diagnóstico',
  'legal.acceptableUse': 'Uso aceptable',
  'legal.guidelines': 'Normas de la comunidad',
  'legal.privacy': 'Privacidad',
  'legal.terms': 'Condiciones',
  'legal.title': 'Documentos legales',
  noMatch: 'Ningún tema de ayuda coincide con la búsqueda.',
  offline: 'Ayuda sin conexión',
  offlineHint: 'Sin conexión puedes leer la ayuda, copiar un informe y exportar el diagnóstico.',
  resetSearch: 'Borra la búsqueda para ver todos los temas.',
  search: 'Buscar en la ayuda',
  'topic.communities.steps':
    'En «Descubrir» encuentras comunidades abiertas a todo el mundo. Unas te dejan entrar enseguida, otras preguntan antes.\n¿Alguien te ha invitado? Pulsa su enlace, o elige «Tengo una invitación» en «Comunidades» y pégalo ahí. Si ya no funciona, pide uno nuevo.\n¿Puedes leer, pero no escribir? Entonces solo estás mirando: únete primero. En algunos canales solo escriben quienes llevan la comunidad.\n¿La comunidad es tuya? El menú junto a su nombre lleva a todo lo que puedes cambiar.',
  'topic.communities.summary': 'Encuentra una, entra y participa.',
  'topic.communities.title': 'Comunidades',
  'topic.communities.words':
    'grupo, servidor, canal, unirse, enlace de invitación, invitación, salir, miembros, roles, moderador, descubrir',
  'topic.direct-messages.steps':
    'Intro envía tu mensaje, Mayús + Intro empieza una línea nueva.\nQuien no es tu amigo puede recibir tu primer mensaje como solicitud. Podrás seguir cuando la acepte.\n¿No puedes escribir a alguien? Quizá solo acepta mensajes de amigos. Una solicitud de amistad puede ayudar.\n¿Alguien te molesta? Abre el menú de arriba en el chat: ahí puedes silenciar, bloquear o denunciar a esa persona. No se entera.\nTú eliges quién puede escribirte, en los ajustes de privacidad.',
  'topic.direct-messages.summary': 'Escribe y elige quién te escribe.',
  'topic.direct-messages.title': 'Mensajes directos',
  'topic.direct-messages.words':
    'md, dm, chat, escribir, enviar, solicitud, bloquear, silenciar, denunciar, desconocido, spam, acoso, privado',
  'topic.export-diagnostics.steps':
    'Elige «Exportar diagnóstico depurado» en esta página y dónde guardar el archivo.\nÉchale un vistazo: es texto sencillo. No incluye contraseñas, claves ni mensajes privados.\nEscríbenos primero y envía el archivo cuando te lo pidamos. No añadas nunca contraseñas, códigos ni mensajes privados.',
  'topic.export-diagnostics.summary': 'Un archivo que nos muestra qué falla.',
  'topic.export-diagnostics.title': 'Exportar diagnóstico',
  'topic.export-diagnostics.words': 'registro, log, archivo, json, guardar, detalles técnicos',
  'topic.feed.steps':
    '«Inicio» muestra menciones, respuestas y publicaciones de tus comunidades. En «Siguiendo» quedan solo las personas que sigues.\n¿Todavía no hay nada? Únete a una comunidad o sigue a alguien, y aquí aparecerán publicaciones.\n¿Demasiado a la vez? «Filtrar» muestra solo lo no leído, lo guardado o lo de hoy.\nEl marcador de una publicación la guarda para más tarde. La encuentras en «Guardados».\nUna publicación solo se abre en su canal mientras puedas leer ese canal.',
  'topic.feed.summary': 'Mira lo nuevo y guarda lo que importa.',
  'topic.feed.title': 'Feed',
  'topic.feed.words': 'inicio, publicación, mención, seguir, marcador, guardado, filtro, vacío, novedades',
  'topic.getting-started.steps':
    'A la izquierda están tus lugares: «Inicio» muestra las novedades, «Mensajes» es para ti y tus amigos, y en «Comunidades» te reúnes con grupos.\n¿Buscas a alguien? Abre «Amigos» y escribe su nombre.\nLa búsqueda de arriba encuentra personas, comunidades, canales y ayuda, estés donde estés.\nTu nombre, tu contraseña, el idioma y el aspecto están en los ajustes. Se abren con el engranaje de abajo a la izquierda.',
  'topic.getting-started.summary': 'Oriéntate y encuentra a tus amigos.',
  'topic.getting-started.title': 'Primeros pasos',
  'topic.getting-started.words':
    'empezar, soy nuevo, encontrar amigos, cuenta, perfil, contraseña, correo, idioma, ajustes, modo oscuro',
  'topic.install-update.steps':
    'Abre los ajustes de actualización. Muestran tu versión y buscan una más nueva.\nSi la hay, descárgala ahí y reinicia para instalarla. Lo que has escrito y aún no has enviado se conserva.\n¿Corvela no puede actualizarse sola? Descarga la última versión en {{website}} e instálala encima de la anterior.\n¿Windows pregunta si confías en el archivo? Acepta solo si viene de {{website}}.',
  'topic.install-update.summary': 'Consigue la última versión con seguridad.',
  'topic.install-update.title': 'Instalar y actualizar',
  'topic.install-update.words': 'actualización, nueva versión, descargar, instalador, windows, reinstalar',
  'topic.report-problem.steps':
    'Escribe qué hiciste, qué esperabas y qué pasó en su lugar. No pongas contraseñas ni mensajes privados.\nMientras haya conexión, tu solicitud nos llega al momento. Esta página te dice si ha llegado, y respondemos por correo.\n¿Sin conexión? Copia tu informe. Nadie lo tiene hasta que lo envíes.\n¿No se puede enviar? Escribe a {{email}}. Revisa el diagnóstico antes de adjuntarlo.',
  'topic.report-problem.summary': 'Cuéntanos qué ha pasado y te ayudamos.',
  'topic.report-problem.title': 'Informar de un problema',
  'topic.report-problem.words': 'soporte, contacto, error, fallo, sugerencia, queja, correo, escribiros, persona',
  'topic.troubleshooting.steps':
    '¿No hay conexión? Lo dice la parte de arriba de la ventana. Tus mensajes esperan y salen solos.\n¿Algo se atasca? Sal de Corvela y vuelve a abrirla. Si al cerrar solo se oculta la ventana, sal desde el icono de la bandeja.\n¿No llegan notificaciones? Mira que «No molestar» esté apagado y que tu sistema permita las notificaciones de Corvela.\n¿Sigue igual? Reinicia en modo seguro desde los ajustes avanzados. Corvela funciona entonces solo con lo esencial.\nSi nada ayuda, escríbenos qué hiciste y qué viste.',
  'topic.troubleshooting.summary': 'Cuando algo se atasca o no llega.',
  'topic.troubleshooting.title': 'Solucionar problemas',
  'topic.troubleshooting.words':
    'fallo, se cierra, congelado, lento, roto, sin conexión, internet, sin notificaciones, no carga, reiniciar, modo seguro',
  'topic.voice-screen-share.steps':
    '¿Nadie te oye? Mira tu micrófono en la sala: si está tachado, está apagado.\n¿Está encendido y siguen sin oírte? Pruébalo en los ajustes de voz. Si la barra no se mueve, elige otro micrófono o permíteselo a Corvela en los ajustes de tu sistema.\n¿No oyes a nadie? Mira que los auriculares de la sala no estén tachados y reproduce el sonido de prueba en los ajustes de voz.\nPara mostrar tu pantalla, entra primero en la sala. Comparte una sola ventana en vez de toda la pantalla, para que nadie vea tus mensajes ni tus contraseñas.\nCompartes hasta que lo detengas o salgas. Los demás podrían grabar lo que ven y oyen.',
  'topic.voice-screen-share.summary': 'Nadie te oye, o tú no oyes a nadie.',
  'topic.voice-screen-share.title': 'Voz y pantalla compartida',
  'topic.voice-screen-share.words':
    'micro, micrófono, auriculares, altavoz, sonido, audio, cámara, llamada, eco, silencio, no me oyen, pantalla negra',
  topics: 'Temas de ayuda',
} satisfies Translation<typeof english>;

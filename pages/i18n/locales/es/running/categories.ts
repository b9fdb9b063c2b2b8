/*
 * Supplies the Spanish wording for organising a company's products into categories. The texts
 * follow a draft through saving, submission, review and a separate publication, and also cover AI
 * suggestions that can be edited and added to the draft. They keep repeating that a draft or an
 * approval leaves the public page unchanged until someone publishes. Failure messages are grouped
 * by the operation that failed, so one code can have different wording in different groups. The
 * English module is imported as a type and checks the object at compile time.
 */
import type { Translation } from '../../../catalogues/catalogue.ts';
import type { categories as english } from '../../en/running/categories.ts';

/**
 * INVALID_RESPONSE shows why the groups stay apart. Under categoryRead it says the action did not
 * complete and the draft is kept; under categoryRefusal it says the save is unconfirmed and the
 * same change should be repeated before another, because a write may have taken effect although
 * its reply was lost. NETWORK has that same advice there, as do the matching publicationRefusal
 * entries. The capacity text has 6 written in and history.latest has 25, unlike places, which
 * takes its limit from {{most}}. Publishing an empty version is not harmless: review.empty warns
 * that it removes the earlier categories.
 */
export const categories = {
  add: 'Crear categoría',
  'archive.body': 'Sus productos salen de este borrador. Tu página sigue igual hasta que vuelvas a publicar.',
  'archive.confirm': 'Añadir el archivado al borrador',
  'archive.title': '¿Preparar esta categoría para archivarla?',
  'archive.verb': 'Archivar',
  capacity:
    'Los productos distintos del borrador y los enlaces de perfil conservados ocupan juntos 6 lugares como máximo.',
  'categoryRead.BUSINESS_VERIFICATION_REQUIRED': 'Las categorías de esta empresa no están disponibles ahora.',
  'categoryRead.INVALID_RESPONSE':
    'La acción no se ha completado. Tu borrador se conserva; revísalo e inténtalo de nuevo.',
  'categoryRead.PERMISSION_DENIED': 'Las categorías de esta empresa no están disponibles ahora.',
  'categoryRefusal.BUSINESS_VERIFICATION_REQUIRED': 'Las categorías de esta empresa no están disponibles ahora.',
  'categoryRefusal.CATEGORY_CAPACITY_EXCEEDED': 'No queda sitio en esta categoría.',
  'categoryRefusal.CATEGORY_SLOT_OCCUPIED':
    'Esta categoría o su lugar ha cambiado. Elígela de nuevo en la lista actual.',
  'categoryRefusal.INVALID_RESPONSE':
    'No se ha confirmado si se ha guardado. Repite este mismo cambio antes de empezar otro.',
  'categoryRefusal.NETWORK': 'No se ha confirmado si se ha guardado. Repite este mismo cambio antes de empezar otro.',
  'categoryRefusal.PERMISSION_DENIED': 'Las categorías de esta empresa no están disponibles ahora.',
  'categoryRefusal.SUGGESTIONS_REFUSED':
    'No se han podido añadir las sugerencias. Revisa las categorías y los lugares libres.',
  'categoryRefusal.VALIDATION_ERROR': 'Revisa el nombre y el nombre corto de la categoría.',
  'categoryRefusal.VERSION_CONFLICT': 'Esta categoría o su lugar ha cambiado. Elígela de nuevo en la lista actual.',
  changed: 'Cambios aún sin enviar',
  choose: 'Elegir productos',
  current: 'Publicación actual del perfil',
  'current.none': 'Aún no hay categorías publicadas',
  edit: 'Editar categoría',
  empty: 'Aún no hay categorías',
  heading: 'Categorías de la empresa',
  hint: 'Ordena los productos según la forma de trabajar de tu empresa.',
  history: 'Revisiones anteriores',
  'history.latest': 'Se muestran los últimos 25 envíos.',
  kept: 'Enlace de perfil conservado',
  missing: 'Información del producto no disponible',
  moreAria: 'Más opciones para {{name}}',
  name: 'Nombre de la categoría',
  'new': 'Nueva categoría',
  outdated: 'El borrador ha cambiado desde este envío. El nuevo orden necesita su propia revisión.',
  overtaken: 'Superada por cambios posteriores',
  places: '{{count}} / {{most}} lugares para productos',
  'publicationRead.BUSINESS_VERIFICATION_REQUIRED':
    'La información de publicación de esta empresa no está disponible ahora.',
  'publicationRead.INVALID_RESPONSE':
    'La acción no se ha completado. Actualiza la información antes de intentarlo de nuevo.',
  'publicationRead.PERMISSION_DENIED': 'La información de publicación de esta empresa no está disponible ahora.',
  'publicationRefusal.BUSINESS_VERIFICATION_REQUIRED':
    'La información de publicación de esta empresa no está disponible ahora.',
  'publicationRefusal.INVALID_RESPONSE':
    'No se ha confirmado el resultado. Repite esta misma acción antes de empezar otra.',
  'publicationRefusal.NETWORK': 'No se ha confirmado el resultado. Repite esta misma acción antes de empezar otra.',
  'publicationRefusal.PERMISSION_DENIED': 'La información de publicación de esta empresa no está disponible ahora.',
  'publicationRefusal.REVIEW_REQUIRED':
    'El borrador ha cambiado desde este envío. El nuevo orden necesita su propia revisión.',
  'publicationRefusal.VERSION_CONFLICT':
    'La acción no se ha completado. Actualiza la información antes de intentarlo de nuevo.',
  'publish.body':
    'Las asignaciones revisadas de categorías y productos se aplican juntas. La publicación de los productos y los derechos de publicidad siguen siendo independientes.',
  'publish.confirm': 'Confirmar la publicación',
  'publish.question': '¿Aplicar esta versión aprobada a tu página?',
  'publish.verb': 'Publicar esta versión',
  'publishing.separate':
    'La revisión y la publicación son pasos distintos. Una versión aprobada solo cambia el perfil cuando la publicas.',
  'publishing.title': 'Publicación en el perfil',
  'review.changed': 'El borrador ha cambiado desde este envío. Ya nadie puede decidir sobre esta versión.',
  'review.closed': 'Ahora nadie puede decidir sobre esta versión.',
  'review.draft': 'Versión del borrador',
  'review.empty': 'Esta versión no tiene categorías. Al publicarla se retiran las anteriores.',
  'review.intro': 'Revisa exactamente la versión enviada de las categorías de la empresa y de sus productos.',
  'review.notPublic': 'No es público',
  'review.products': '{{count}} / {{most}} productos',
  'review.scope': 'Se decide solo sobre esta disposición. El perfil, los productos y la publicidad se deciden aparte.',
  'review.slot': 'Espacio {{number}}',
  'review.snapshot': 'Organización de categorías enviada',
  'review.status': 'Estado actual',
  'review.status.approved': 'Aprobado',
  'review.status.rejected': 'Cambios solicitados',
  'review.status.submitted': 'En revisión',
  revision: 'Versión {{number}}',
  save: 'Guardar el cambio',
  slug: 'Nombre corto',
  slugHelp: 'Usa minúsculas, números, guiones o guiones bajos.',
  slugTaken: 'Otra categoría ya tiene este nombre corto.',
  'submit.body': 'El envío no aprueba productos ni publica el perfil. Corvela revisa estas asignaciones por separado.',
  'submit.confirm': 'Confirmar el envío',
  'submit.question': '¿Enviar este borrador guardado a revisión?',
  'suggest.agree': 'He revisado estos datos y acepto que se usen para preparar sugerencias.',
  'suggest.cancel': 'Cancelar la preparación',
  'suggest.cancelBody':
    'La solicitud se puede cancelar si la preparación no ha empezado. Más tarde podrás pedir otra sugerencia.',
  'suggest.cancelled': 'La preparación anterior se canceló. Revisa tus datos y empieza de nuevo.',
  'suggest.cancelTitle': '¿Cancelar la preparación de categorías?',
  'suggest.confirmCancel': 'Cancelar la solicitud',
  'suggest.country': 'País (opcional)',
  'suggest.description': 'Describe tu empresa',
  'suggest.descriptionHelp': 'Explica qué haces, para quién y qué distingue a tu empresa.',
  'suggest.example': 'Ejemplo de prueba local. Esta sugerencia no viene del servicio de IA real.',
  'suggest.full': 'Plazas libres: {{count}}. No elijas más.',
  'suggest.industry': 'Sector',
  'suggest.intro':
    'Describe lo que hacéis y deja que la IA prepare las primeras categorías. Edita las sugerencias y elige las que quieras.',
  'suggest.invalid': 'Revisa los nombres y los nombres cortos de las categorías. Cada nombre corto debe ser único.',
  'suggest.keep': 'Seguir preparando',
  'suggest.name': 'Nombre de la empresa',
  'suggest.privacy': 'Solo se usan los datos que escribas aquí.',
  'suggest.products': 'Productos y servicios',
  'suggest.productsHelp': 'Pon ejemplos de lo que vendes u ofreces.',
  'suggest.queued': 'Tu sugerencia de categorías está a la espera de prepararse.',
  'suggest.result': 'Tus sugerencias de categorías',
  'suggest.resultHelp': 'Edita los nombres y los nombres cortos y elige las categorías que quieras.',
  'suggest.selected': 'Categorías elegidas: {{count}}',
  'suggest.take': 'Añadir al borrador',
  'suggest.title': 'Categorías para tu empresa',
  'suggest.unclear': 'Detalles por aclarar',
  'suggest.verb': 'Preparar sugerencias de categorías',
  'suggest.working': 'Tu sugerencia se está preparando.',
  'suggestionRefusal.INVALID_RESPONSE':
    'La acción no se ha completado. Tus datos se conservan; consulta de nuevo el estado.',
  'suggestionRefusal.PRODUCER_NOT_CONFIGURED':
    'La preparación de categorías con IA no está disponible ahora. Tus datos se conservan; puedes organizar las categorías a mano.',
  'suggestionRequest.INVALID_INPUT':
    'La acción no se ha completado. Tus datos se conservan; consulta de nuevo el estado.',
  'suggestionRequest.INVALID_RESPONSE':
    'El resultado de tu solicitud aún no se ha confirmado. Repite la misma solicitud para continuar.',
  'suggestionRequest.NETWORK':
    'El resultado de tu solicitud aún no se ha confirmado. Repite la misma solicitud para continuar.',
  'suggestionRequest.PRODUCER_NOT_CONFIGURED':
    'La preparación de categorías con IA no está disponible ahora. Tus datos se conservan; puedes organizar las categorías a mano.',
  'suggestionRequest.VERSION_CONFLICT':
    'La acción no se ha completado. Tus datos se conservan; consulta de nuevo el estado.',
  title: 'Categorías',
  unlisted: 'Los productos para elegir no están disponibles.',
  view: 'Ver página',
} satisfies Translation<typeof english>;

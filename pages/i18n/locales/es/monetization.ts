/*
 * Holds the Spanish wording for ads, reports of channel emojis and the permissions a creator
 * grants over content. Lower-case and upper-case key endings are identifiers, so just the values
 * are translated.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { monetization as english } from '../en/monetization.ts';

/**
 * The rights group mixes names of permissions with GRANTED and REVOKED, which are states a
 * permission can have. Its description sets the rule that an unrecorded permission counts as not
 * granted and that withdrawal stops later use. With time 0:05 and total 0:30, the ad clock reads
 * "Anuncio · 0:05 / 0:30"; skipWait adds the unit itself, so seconds must be a bare number.
 */
export const monetization = {
  'action.close': 'Cerrar',
  'action.retry': 'Reintentar',
  'ads.action.follow': 'Seguir',
  'ads.action.visit_site': 'Visitar sitio',
  'ads.action.watch': 'Ver',
  'ads.inStream.clock': 'Anuncio · {{time}} / {{total}}',
  'ads.inStream.skip': 'Saltar anuncio',
  'ads.inStream.skipWait': 'Saltar en {{seconds}} s',
  'ads.sponsored': 'Patrocinado',
  'channelEmojis.report': 'Denunciar emoji',
  'channelEmojis.reported': 'Hemos recibido tu denuncia del emoji.',
  'channelEmojis.title': 'Emojis del canal',
  'refusal.CONTENT_RIGHTS_CHANGE_FAILED': 'No se pudo cambiar el permiso.',
  'refusal.CONTENT_RIGHTS_READ_FAILED': 'No se pudieron cargar los ajustes de derechos del contenido.',
  'rights.ADVERTISING_USAGE': 'Uso publicitario',
  'rights.AI_PROCESSING': 'La IA puede trabajar con ello, por ejemplo para traducir',
  'rights.AI_TRAINING': 'La IA puede aprender de ello',
  'rights.CLIP_CREATION': 'Creación de clips',
  'rights.CONTENT_OWNERSHIP_DECLARATION': 'Lo que publico es mío',
  'rights.CROSS_PLATFORM_DISTRIBUTION': 'Distribución en otras plataformas',
  'rights.GRANTED': 'Concedido',
  'rights.PLATFORM_DISPLAY_LICENSE': 'Corvela puede mostrarlo',
  'rights.PROMOTIONAL_USAGE': 'Uso promocional',
  'rights.REVOKED': 'Retirado',
  'rights.settingsDescription':
    'Si no consta un permiso, no está concedido. Al retirarlo se detiene cualquier uso posterior.',
  'rights.THIRD_PARTY_DISTRIBUTION': 'Distribución por terceros',
  'state.unavailable': 'Esta consulta no está disponible.',
  'title.rights': 'Derechos del contenido',
} satisfies Translation<typeof english>;

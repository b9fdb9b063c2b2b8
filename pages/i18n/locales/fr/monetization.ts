import type { Translation } from '../../catalogues/catalogue.ts';
import type { monetization as english } from '../en/monetization.ts';

export const monetization = {
  'action.close': 'Fermer',
  'action.retry': 'Réessayer',
  'ads.action.follow': 'Suivre',
  'ads.action.visit_site': 'Voir le site',
  'ads.action.watch': 'Regarder',
  'ads.inStream.clock': 'Pub · {{time}} / {{total}}',
  'ads.inStream.skip': 'Passer la pub',
  'ads.inStream.skipWait': 'Passer dans {{seconds}} s',
  'ads.sponsored': 'Sponsorisé',
  'channelEmojis.report': 'Signaler l’emoji',
  'channelEmojis.reported': 'Ton signalement de l’emoji est arrivé.',
  'channelEmojis.title': 'Emojis de la chaîne',
  'refusal.CONTENT_RIGHTS_CHANGE_FAILED': 'Impossible de modifier l’autorisation.',
  'refusal.CONTENT_RIGHTS_READ_FAILED': 'Impossible de charger les paramètres des droits sur le contenu.',
  'rights.ADVERTISING_USAGE': 'Usage publicitaire',
  'rights.AI_PROCESSING': 'L’IA peut travailler avec, par exemple pour traduire',
  'rights.AI_TRAINING': 'L’IA peut s’entraîner avec',
  'rights.CLIP_CREATION': 'Création de clips',
  'rights.CONTENT_OWNERSHIP_DECLARATION': 'Ce que je publie est à moi',
  'rights.CROSS_PLATFORM_DISTRIBUTION': 'Diffusion sur d’autres plateformes',
  'rights.GRANTED': 'Accordé',
  'rights.PLATFORM_DISPLAY_LICENSE': 'Corvela peut le montrer',
  'rights.PROMOTIONAL_USAGE': 'Usage promotionnel',
  'rights.REVOKED': 'Révoqué',
  'rights.settingsDescription':
    'Tant que rien n’est enregistré, rien n’est autorisé. Si tu retires une autorisation, tout usage ultérieur s’arrête.',
  'rights.THIRD_PARTY_DISTRIBUTION': 'Diffusion par des tiers',
  'state.unavailable': 'Ces données sont indisponibles.',
  'title.rights': 'Droits sur le contenu',
} satisfies Translation<typeof english>;

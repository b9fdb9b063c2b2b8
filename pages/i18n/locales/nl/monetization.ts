import type { Translation } from '../../catalogues/catalogue.ts';
import type { monetization as english } from '../en/monetization.ts';

export const monetization = {
  'action.close': 'Sluiten',
  'action.retry': 'Opnieuw proberen',
  'ads.action.follow': 'Volgen',
  'ads.action.visit_site': 'Naar de site',
  'ads.action.watch': 'Kijken',
  'ads.inStream.clock': 'Reclame · {{time}} / {{total}}',
  'ads.inStream.skip': 'Reclame overslaan',
  'ads.inStream.skipWait': 'Overslaan over {{seconds}} s',
  'ads.sponsored': 'Gesponsord',
  'channelEmojis.report': 'Emoji melden',
  'channelEmojis.reported': 'We hebben je melding over de emoji.',
  'channelEmojis.title': 'Kanaalemoji’s',
  'refusal.CONTENT_RIGHTS_CHANGE_FAILED': 'De toestemming kon niet worden gewijzigd.',
  'refusal.CONTENT_RIGHTS_READ_FAILED': 'De instellingen voor de rechten op je inhoud konden niet worden geladen.',
  'rights.ADVERTISING_USAGE': 'Gebruik in advertenties',
  'rights.AI_PROCESSING': 'AI mag ermee werken, bijvoorbeeld om te vertalen',
  'rights.AI_TRAINING': 'AI mag ervan leren',
  'rights.CLIP_CREATION': 'Clips maken',
  'rights.CONTENT_OWNERSHIP_DECLARATION': 'Wat ik publiceer is van mij',
  'rights.CROSS_PLATFORM_DISTRIBUTION': 'Verspreiding op andere platforms',
  'rights.GRANTED': 'Gegeven',
  'rights.PLATFORM_DISPLAY_LICENSE': 'Corvela mag het tonen',
  'rights.PROMOTIONAL_USAGE': 'Gebruik voor promotie',
  'rights.REVOKED': 'Ingetrokken',
  'rights.settingsDescription':
    'Staat er niets vast, dan is er geen toestemming. Trek je die in, dan stopt elk later gebruik.',
  'rights.THIRD_PARTY_DISTRIBUTION': 'Verspreiding door derden',
  'state.unavailable': 'Deze gegevens zijn niet beschikbaar.',
  'title.rights': 'Rechten op je inhoud',
} satisfies Translation<typeof english>;

import type { Translation } from '../../catalogues/catalogue.ts';
import type { monetization as english } from '../en/monetization.ts';

export const monetization = {
  'action.close': 'Schließen',
  'action.retry': 'Noch einmal',
  'ads.action.follow': 'Folgen',
  'ads.action.visit_site': 'Zur Website',
  'ads.action.watch': 'Ansehen',
  'ads.inStream.clock': 'Werbung · {{time}} / {{total}}',
  'ads.inStream.skip': 'Werbung überspringen',
  'ads.inStream.skipWait': 'Überspringen in {{seconds}} Sek.',
  'ads.sponsored': 'Gesponsert',
  'channelEmojis.title': 'Kanal-Emojis',
  'rights.ADVERTISING_USAGE': 'Nutzung in der Werbung',
  'rights.AI_PROCESSING': 'KI darf damit arbeiten, etwa zum Übersetzen',
  'rights.AI_TRAINING': 'KI darf daraus lernen',
  'rights.CLIP_CREATION': 'Clips erstellen',
  'rights.CONTENT_OWNERSHIP_DECLARATION': 'Was ich veröffentliche, gehört mir',
  'rights.CROSS_PLATFORM_DISTRIBUTION': 'Verbreitung auf anderen Plattformen',
  'rights.GRANTED': 'Erteilt',
  'rights.PLATFORM_DISPLAY_LICENSE': 'Corvela darf es zeigen',
  'rights.PROMOTIONAL_USAGE': 'Nutzung zur Bewerbung',
  'rights.REVOKED': 'Widerrufen',
  'rights.settingsDescription': 'Ohne Eintrag gibt es keine Erlaubnis. Ein Widerruf beendet jede weitere Nutzung.',
  'rights.THIRD_PARTY_DISTRIBUTION': 'Verbreitung durch Dritte',
  'state.unavailable': 'Diese Abfrage ist nicht verfügbar.',
  'title.rights': 'Inhaltsrechte',
} satisfies Translation<typeof english>;

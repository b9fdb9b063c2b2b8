import type { Translation } from '../../catalogues/catalogue.ts';
import type { monetization as english } from '../en/monetization.ts';

export const monetization = {
  'action.close': 'Zamknij',
  'action.retry': 'Ponów',
  'ads.action.follow': 'Obserwuj',
  'ads.action.visit_site': 'Odwiedź stronę',
  'ads.action.watch': 'Oglądaj',
  'ads.inStream.clock': 'Reklama · {{time}} / {{total}}',
  'ads.inStream.skip': 'Pomiń reklamę',
  'ads.inStream.skipWait': 'Pomiń za {{seconds}} s',
  'ads.sponsored': 'Sponsorowane',
  'channelEmojis.title': 'Emoji kanału',
  'rights.ADVERTISING_USAGE': 'Użycie w reklamach',
  'rights.AI_PROCESSING': 'AI może z tym pracować, na przykład tłumaczyć',
  'rights.AI_TRAINING': 'AI może się na tym uczyć',
  'rights.CLIP_CREATION': 'Tworzenie klipów',
  'rights.CONTENT_OWNERSHIP_DECLARATION': 'To, co publikuję, jest moje',
  'rights.CROSS_PLATFORM_DISTRIBUTION': 'Publikacja na innych platformach',
  'rights.GRANTED': 'Udzielona',
  'rights.PLATFORM_DISPLAY_LICENSE': 'Corvela może to pokazywać',
  'rights.PROMOTIONAL_USAGE': 'Użycie w promocji',
  'rights.REVOKED': 'Wycofana',
  'rights.settingsDescription': 'Brak zapisu nie oznacza zgody. Wycofanie kończy dalsze użycie.',
  'rights.THIRD_PARTY_DISTRIBUTION': 'Publikacja przez inne podmioty',
  'state.unavailable': 'Te dane są niedostępne.',
  'title.rights': 'Prawa do treści',
} satisfies Translation<typeof english>;

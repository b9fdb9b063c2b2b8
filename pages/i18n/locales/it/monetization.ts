/*
 * Contains the Italian texts for advertising, channel emojis and the permissions a creator grants
 * over their content. Keys are flat and some end in codes, such as visit_site or AI_TRAINING,
 * which stay untranslated. The English object is imported only to check this one.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { monetization as english } from '../en/monetization.ts';

/**
 * rights.GRANTED and rights.REVOKED name the state of a permission, although they share the prefix
 * of the permissions themselves. AI_PROCESSING and AI_TRAINING are separate permissions, so their
 * wording must not blur. settingsDescription gives the rule for an empty record: no entry means
 * not granted. With seconds 5, skipWait reads "Salta tra 5 s", and the abbreviation needs no
 * plural.
 */
export const monetization = {
  'action.close': 'Chiudi',
  'action.retry': 'Riprova',
  'ads.action.follow': 'Segui',
  'ads.action.visit_site': 'Vai al sito',
  'ads.action.watch': 'Guarda',
  'ads.inStream.clock': 'Pubblicità · {{time}} / {{total}}',
  'ads.inStream.skip': 'Salta pubblicità',
  'ads.inStream.skipWait': 'Salta tra {{seconds}} s',
  'ads.sponsored': 'Sponsorizzato',
  'channelEmojis.report': 'Segnala emoji',
  'channelEmojis.reported': 'Abbiamo ricevuto la tua segnalazione dell’emoji.',
  'channelEmojis.title': 'Emoji del canale',
  'refusal.CONTENT_RIGHTS_CHANGE_FAILED': 'Impossibile modificare il permesso.',
  'refusal.CONTENT_RIGHTS_READ_FAILED': 'Impossibile caricare le impostazioni dei diritti sui contenuti.',
  'rights.ADVERTISING_USAGE': 'Uso pubblicitario',
  'rights.AI_PROCESSING': 'L’IA può lavorarci, per esempio per tradurre',
  'rights.AI_TRAINING': 'L’IA può usarlo per imparare',
  'rights.CLIP_CREATION': 'Creazione di clip',
  'rights.CONTENT_OWNERSHIP_DECLARATION': 'Ciò che pubblico è mio',
  'rights.CROSS_PLATFORM_DISTRIBUTION': 'Distribuzione su altre piattaforme',
  'rights.GRANTED': 'Concesso',
  'rights.PLATFORM_DISPLAY_LICENSE': 'Corvela può mostrarlo',
  'rights.PROMOTIONAL_USAGE': 'Uso promozionale',
  'rights.REVOKED': 'Revocato',
  'rights.settingsDescription':
    'Se non c’è nulla di registrato, il permesso non è concesso. La revoca ferma ogni uso successivo.',
  'rights.THIRD_PARTY_DISTRIBUTION': 'Distribuzione a terzi',
  'state.unavailable': 'Questi dati non sono disponibili.',
  'title.rights': 'Diritti sui contenuti',
} satisfies Translation<typeof english>;

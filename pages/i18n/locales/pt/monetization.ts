import type { Translation } from '../../catalogues/catalogue.ts';
import type { monetization as english } from '../en/monetization.ts';

export const monetization = {
  'action.close': 'Fechar',
  'action.retry': 'Repetir',
  'ads.action.follow': 'Seguir',
  'ads.action.visit_site': 'Visitar site',
  'ads.action.watch': 'Ver',
  'ads.inStream.clock': 'Anúncio · {{time}} / {{total}}',
  'ads.inStream.skip': 'Saltar anúncio',
  'ads.inStream.skipWait': 'Saltar daqui a {{seconds}} s',
  'ads.sponsored': 'Patrocinado',
  'channelEmojis.report': 'Denunciar emoji',
  'channelEmojis.reported': 'Recebemos a tua denúncia do emoji.',
  'channelEmojis.title': 'Emojis do canal',
  'refusal.CONTENT_RIGHTS_CHANGE_FAILED': 'Não foi possível alterar a autorização.',
  'refusal.CONTENT_RIGHTS_READ_FAILED': 'Não foi possível carregar as definições dos direitos sobre o conteúdo.',
  'rights.ADVERTISING_USAGE': 'Uso em publicidade',
  'rights.AI_PROCESSING': 'A IA pode trabalhar com isso, por exemplo para traduzir',
  'rights.AI_TRAINING': 'A IA pode aprender com isso',
  'rights.CLIP_CREATION': 'Criação de clips',
  'rights.CONTENT_OWNERSHIP_DECLARATION': 'O que publico é meu',
  'rights.CROSS_PLATFORM_DISTRIBUTION': 'Distribuição noutras plataformas',
  'rights.GRANTED': 'Autorizado',
  'rights.PLATFORM_DISPLAY_LICENSE': 'A Corvela pode mostrá-lo',
  'rights.PROMOTIONAL_USAGE': 'Uso promocional',
  'rights.REVOKED': 'Retirado',
  'rights.settingsDescription':
    'A falta de registo não significa autorização. Se a retirares, qualquer uso posterior termina.',
  'rights.THIRD_PARTY_DISTRIBUTION': 'Distribuição por terceiros',
  'state.unavailable': 'Estes dados não estão disponíveis.',
  'title.rights': 'Direitos sobre o conteúdo',
} satisfies Translation<typeof english>;

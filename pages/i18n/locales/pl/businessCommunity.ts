import type { Translation } from '../../catalogues/catalogue.ts';
import type { businessCommunity as english } from '../en/businessCommunity.ts';

export const businessCommunity = {
  'action.join': 'Dołącz do społeczności',
  'action.none': 'Obecnie niedostępne',
  'action.open': 'Otwórz społeczność',
  'action.pending': 'Prośba wysłana',
  'action.request': 'Poproś o dołączenie',
  'choose.none': 'Bez społeczności',
  'choose.verb': 'Wybierz społeczność',
  'choosing.COMMON_CONTROL_REQUIRED': 'Możesz wybrać tylko własną społeczność.',
  'choosing.ORGANIZATION_OWNER_REQUIRED': 'Społeczność firmy wybiera tylko jej właściciel.',
  'choosing.VERSION_CONFLICT': 'Ktoś to w międzyczasie zmienił. Spójrz jeszcze raz.',
  'kind.podcast': 'Społeczność podcastowa',
  'kind.radio': 'Społeczność radiowa',
  'kind.text': 'Włącz się w rozmowę i dziel się pomysłami.',
  pending: 'Twoja prośba została wysłana i czeka na sprawdzenie przez administrację społeczności.',
  reload: 'Wczytaj ponownie społeczność',
  title: 'Społeczność firmy',
  unavailable: 'Społeczność jest chwilowo niedostępna. Spróbuj ponownie.',
} satisfies Translation<typeof english>;

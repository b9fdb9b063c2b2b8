import type { Translation } from '../../catalogues/catalogue.ts';
import type { businessCommunity as english } from '../en/businessCommunity.ts';

export const businessCommunity = {
  'action.join': 'Unirse a la comunidad',
  'action.none': 'No disponible ahora',
  'action.open': 'Abrir la comunidad',
  'action.pending': 'Solicitud enviada',
  'action.request': 'Pedir unirse',
  'kind.podcast': 'Comunidad de pódcast',
  'kind.radio': 'Comunidad de radio',
  'kind.text': 'Únete a la conversación y comparte ideas.',
  title: 'Comunidad de la empresa',
} satisfies Translation<typeof english>;

import type { Translation } from '../../catalogues/catalogue.ts';
import type { businessCommunity as english } from '../en/businessCommunity.ts';

export const businessCommunity = {
  'action.join': 'Entrar na comunidade',
  'action.none': 'Indisponível de momento',
  'action.open': 'Abrir a comunidade',
  'action.pending': 'Pedido enviado',
  'action.request': 'Pedir para entrar',
  'choose.none': 'Nenhuma comunidade',
  'choose.verb': 'Escolher uma comunidade',
  'choosing.COMMON_CONTROL_REQUIRED': 'Só podes escolher uma comunidade que seja tua.',
  'choosing.ORGANIZATION_OWNER_REQUIRED': 'Só quem é dono de uma empresa escolhe a comunidade dela.',
  'choosing.VERSION_CONFLICT': 'Alguém mudou isto entretanto. Volta a ver.',
  'kind.podcast': 'Comunidade de podcast',
  'kind.radio': 'Comunidade de rádio',
  'kind.text': 'Junta-te à conversa e partilha ideias.',
  pending: 'O teu pedido foi enviado e aguarda a análise da administração da comunidade.',
  reload: 'Recarregar a comunidade',
  title: 'Comunidade da empresa',
  unavailable: 'A comunidade está temporariamente indisponível. Tenta outra vez.',
} satisfies Translation<typeof english>;

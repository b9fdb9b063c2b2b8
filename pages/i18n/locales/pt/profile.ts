import type { Translation } from '../../catalogues/catalogue.ts';
import type { profile as english } from '../en/profile.ts';

export const profile = {
  'accessibility.cover': 'Foto de capa de {{name}}',
  'accessibility.namedProfile': 'Perfil de {{name}}',
  'accessibility.openActivity': 'Abrir {{title}}',
  'camera.changePhoto': 'Mudar foto de perfil',
  'card.blocked': 'Esta pessoa está bloqueada. Não vês o que escreve.',
  'card.memberSince': 'No Corvela desde {{date}}',
  'friend.accept': 'Aceitar pedido',
  'friend.cancel': 'Cancelar pedido',
  'friend.decline': 'Recusar pedido',
  'friend.removeBody': 'Para voltarem a ser amigos, alguém terá de enviar um novo pedido.',
  'friend.removeTitle': 'Remover {{name}} dos teus amigos?',
  'popover.preview': 'Pré-visualização do perfil de {{name}}',
  'popover.status': '{{name}}: {{status}}',
  'search.everybody': 'Pessoas no Corvela',
} satisfies Translation<typeof english>;

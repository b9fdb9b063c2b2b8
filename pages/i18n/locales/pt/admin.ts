import type { Translation } from '../../catalogues/catalogue.ts';
import type { admin as english } from '../en/admin.ts';

export const admin = {
  'panel.checkingAccess': 'A verificar acesso…',
  'panel.name': 'Painel de administração',
  'panel.open': 'Abrir painel de administração',
  'panel.openTitle': 'Abrir o centro de operações',
  'panel.operationsCenter': 'Centro de operações',
  'verificationQueue.decisionReason': 'Motivo privado da decisão (pelo menos 10 caracteres)',
  'verificationQueue.empty': 'Não há pedidos à espera.',
  'verificationQueue.loadFailed': 'Não foi possível carregar os pedidos de verificação.',
  'verificationQueue.loading': 'A carregar pedidos…',
  'verificationQueue.noReason': 'Sem motivo indicado',
  'verificationQueue.private': 'Só quem analisa os pedidos os pode ver.',
  'verificationQueue.reject': 'Recusar pedido',
  'verificationQueue.restricted': 'Não tens acesso aos pedidos de verificação.',
  'verificationQueue.saved': 'Decisão guardada',
  'verificationQueue.saveFailed': 'Não foi possível guardar a decisão.',
  'verificationQueue.title': 'Pedidos de verificação',
} satisfies Translation<typeof english>;

import type { Translation } from '../../catalogues/catalogue.ts';
import type { account as english } from '../en/account.ts';

export const account = {
  'linking.AUTH_IDENTITY_ALREADY_LINKED': 'Esta conta já está associada a uma conta Corvela.',
  'linking.AUTH_LINKING_DISABLED': 'A associação de contas está desativada. Tenta mais tarde.',
  'linking.AUTH_NETWORK_ERROR': 'Verifica a ligação e tenta novamente.',
  'linking.AUTH_RATE_LIMITED': 'Demasiadas tentativas. Espera um pouco e tenta novamente.',
  'linking.AUTH_SESSION_FAILED': 'A sessão expirou. Volta a iniciar sessão.',
  'linking.connecting': 'Conclui a associação no navegador.',
  'linking.disconnected': 'A conta foi desassociada.',
  'linking.failure': 'Não foi possível iniciar a associação. Tenta novamente.',
  'linking.unavailable': 'Indisponível de momento',
  'phone.optional': 'Recomendada para a segurança da tua conta. Podes saltar este passo e voltar a ele nas Definições.',
  'phone.optionalSettings': 'Recomendada para a segurança da tua conta. Este passo é opcional.',
  'phone.title': 'Verificação do telefone',
  'phone.unavailable': 'A verificação do telefone não está disponível de momento.',
  'quickLock.body': 'A tua sessão continua aberta. As mensagens ficam ocultas até desbloqueares.',
  'quickLock.eyebrow': 'Bloqueio rápido',
  'quickLock.password': 'Palavra-passe da conta',
  'quickLock.title': 'O Corvela está bloqueado',
  'quickLock.unlock': 'Desbloquear',
  'quickLock.wrongPassword': 'Esta palavra-passe está errada.',
} satisfies Translation<typeof english>;

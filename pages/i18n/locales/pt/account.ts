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
  'phone.recommended': 'Recomendado para a segurança da tua conta. Este passo é opcional.',
  'phone.recommendedLater':
    'Recomendado para a segurança da tua conta. Podes saltar este passo e voltar a ele nas definições.',
  'phone.title': 'Verificação do telefone',
  'phone.unavailable': 'A verificação do telefone não está disponível de momento.',
  'quickLock.body': 'A tua sessão continua aberta. As mensagens ficam ocultas até desbloqueares.',
  'quickLock.eyebrow': 'Bloqueio rápido',
  'quickLock.noPassword': 'Não tens palavra-passe? Termina a sessão e volta a entrar como de costume.',
  'quickLock.password': 'Palavra-passe da conta',
  'quickLock.title': 'A Corvela está bloqueada',
  'quickLock.unlock': 'Desbloquear',
  'quickLock.wrongPassword': 'Esta palavra-passe está errada.',
  'refusal.EXPORT_EXPIRED': 'Esta cópia já não é válida. Pede uma nova.',
  'refusal.EXPORT_FAILED': 'A Corvela não conseguiu preparar a cópia dos teus dados.',
  'refusal.OWNED_COMMUNITIES': 'Primeiro passa as tuas comunidades a outra pessoa.',
  'sessions.confirmOthers': 'Terminar todas as outras sessões desta conta?',
  'sessions.current': 'Sessão atual',
  'sessions.desktop': 'Aplicação para computador',
  'sessions.empty': 'Não há sessões abertas.',
  'sessions.end': 'Terminar sessão',
  'sessions.ended': 'A sessão foi terminada.',
  'sessions.endedLater':
    'Todas as outras foram terminadas. Nos dispositivos onde a Corvela ainda estiver aberta, pode demorar um pouco a notar-se.',
  'sessions.endFailed': 'Não foi possível terminar a sessão. Atualiza a lista e tenta outra vez.',
  'sessions.endOthers': 'Terminar todas as outras',
  'sessions.intro': 'Vê em que dispositivos a tua conta está aberta.',
  'sessions.lastUsed': 'Última utilização',
  'sessions.loadFailed': 'Não foi possível carregar as sessões. Tenta outra vez.',
  'sessions.loading': 'A carregar as sessões…',
  'sessions.password': 'Palavra-passe atual',
  'sessions.passwordIntro':
    'Volta a escrever a tua palavra-passe para continuar com esta ação sensível para a segurança.',
  'sessions.passwordUnavailable': 'A verificação não está disponível de momento. Tenta de novo daqui a pouco.',
  'sessions.retry': 'Tentar outra vez',
  'sessions.signedOut': 'Inicia sessão para veres as tuas sessões.',
  'sessions.title': 'Sessões abertas',
  'sessions.unknownBrowser': 'Navegador desconhecido',
  'sessions.unknownDevice': 'Dispositivo desconhecido',
  'sessions.web': 'Web',
  'sessions.wrongPassword': 'A palavra-passe não corresponde. Podes tentar de novo.',
  'support.account.body':
    'Se não te lembras da palavra-passe, escolhe uma nova com «{{link}}» no ecrã de início de sessão. Se a ligação não chegar em poucos minutos, vê na pasta de spam.\nSe o e-mail de confirmação não chegou, podes pedir outro no ecrã de registo. Só a última ligação funciona.\nSe perdeste o acesso à aplicação de autenticação, escreve-nos a partir do e-mail da tua conta. Nunca envies os teus códigos.',
  'support.account.title': 'Conta e início de sessão',
  'support.age-policy.body':
    'A idade mínima depende do teu país. Na Turquia só podem registar-se adultos.\nA verificação oficial da idade ainda não está disponível. Não envies um documento de identidade a quem disser que escreve em nosso nome.\nSe ficaste sem acesso por engano por causa da idade, podes pedir uma revisão.',
  'support.age-policy.title': 'Idade mínima',
  'support.closeAria': 'Fechar as informações de ajuda',
  'support.contact': 'Escreve-nos',
  'support.content-appeals.body':
    'Se não conseguires usar a aplicação, denuncia conteúdo nocivo por e-mail, com a ligação e uma breve descrição.\nSe discordares de uma decisão sobre ti, escreve a data e por que achas que está errada. É revista por alguém que não tomou a primeira decisão.\nEm pedidos sobre direitos de autor, marcas ou direitos de personalidade, junta o que mostra que o direito é teu.',
  'support.content-appeals.title': 'Denúncias, recursos e direitos',
  'support.contentAria': 'Informações de ajuda',
  'support.email-preferences.body':
    'Podes cancelar a newsletter com a ligação no fim de cada e-mail ou nas definições.\nOs e-mails sobre segurança e sobre a tua conta continuam enquanto a conta existir.',
  'support.email-preferences.title': 'Newsletter e preferências de e-mail',
  'support.howTo':
    'Escreve «Corvela» e o tipo de pedido no assunto. Conta em poucas palavras o que aconteceu, em que dispositivo e mais ou menos a que horas. Se for sobre uma conta, escreve a partir do e-mail dessa conta.',
  'support.intro':
    'Não precisas de iniciar sessão para pedir ajuda, fazer um pedido sobre os teus dados ou denunciar um conteúdo.',
  'support.privacy.body':
    'Envia para {{email}} os pedidos sobre os teus dados ao abrigo da KVKK. Respondemos em 30 dias, no máximo.\nPodes eliminar a conta nas definições depois de iniciares sessão. Se não conseguires entrar, escreve-nos a partir do e-mail da conta.',
  'support.privacy.title': 'Dados pessoais e eliminação da conta',
  'support.security.body':
    'Se achas que outra pessoa entrou na tua conta, muda já a palavra-passe, encerra as outras sessões nas definições e avisa-nos.\nSe encontraste uma vulnerabilidade, envia os pormenores só para {{email}} e não os partilhes com ninguém até a corrigirmos.',
  'support.security.title': 'Segurança da conta e vulnerabilidades',
  'support.social-sign-in.body':
    'Estes botões abrem a página de acesso no teu navegador. No fim, ele pede para voltar à Corvela: aceita e já está.\nSe a conta estiver ligada a outra conta Corvela, entra primeiro com essa e gere as contas ligadas nas definições.',
  'support.social-sign-in.title': 'Entrar com Steam, Google e Apple',
  'support.support-scope.body':
    'Ajudamos com a conta, os pagamentos, a segurança e os problemas da aplicação. Para as regras de uma comunidade, escreve aos admins dela; para o resto, para {{email}}.\nA Corvela não é um serviço de emergência. Em caso de perigo, liga para o 112.',
  'support.support-scope.title': 'Em que ajudamos',
  'support.title': 'Centro de ajuda da Corvela',
  'support.warning':
    'Abrir esta janela não envia nada. Nunca envies uma palavra-passe, um código de uso único, uma chave de recuperação, dados de pagamento nem documentos de identidade desnecessários.',
  'support.website': 'Site da empresa: {{website}}',
} satisfies Translation<typeof english>;

import type { Translation } from '../../catalogues/catalogue.ts';
import type { legal as english } from '../en/legal.ts';

export const legal = {
  'age.checking': 'A verificar a idade…',
  'age.failed': 'Não foi possível verificar a idade. O acesso não foi dado; podes tentar outra vez.',
  'age.featureRequired':
    'Esta função exige a verificação da idade. Na Türkiye, usa um comprovativo de idade do e-Devlet.',
  'age.minimum':
    'Menores de 15 anos não podem ativar uma conta nem aceder ao serviço. Declarar a idade ou aceitar os termos não conta como prova. Dos 15 aos 17 anos, o acesso fica fechado até estarem prontas as proteções exigidas e a verificação autorizada.',
  'age.openFailed':
    'Não foi possível abrir a janela de verificação oficial. Vê se as janelas pop-up estão permitidas e tenta outra vez.',
  'age.pending':
    'A verificação oficial abriu noutra janela. Atualiza quando o servidor receber o resultado; abrir a janela não chega para a idade ficar verificada.',
  'age.refresh': 'Atualizar estado',
  'age.regionPolicyUnavailable':
    'Não há regras de acesso ativas para esta região. Fala com o apoio; mudar o país no perfil não dá acesso.',
  'age.regionReviewRequired':
    'O servidor ainda não analisou a região de acesso da tua conta. Isto não é um resultado da verificação da idade. Fala com o apoio para pedires a análise.',
  'age.required': 'Antes de continuares, confirma pelo canal oficial que tens a idade exigida.',
  'age.restricted':
    'A idade não permite o acesso. Se achas que o resultado está errado, podes pedir uma revisão humana gratuita, em turco.',
  'age.signIn': 'Inicia sessão para veres o que se aplica a ti.',
  'age.start': 'Começar verificação oficial',
  'age.starting': 'A começar…',
  'age.support': 'Contestar a decisão / apoio',
  'age.title': 'Requisito de idade',
  'age.unavailable':
    'De momento, a verificação oficial da idade não está disponível. Este ecrã não verifica a tua idade nem dá acesso.',
  'age.uploadFailed': 'Não foi possível verificar o token. Confirma se é o oficial e tenta outra vez.',
  'age.uploadToken': 'Carrega o teu token de verificação da idade do e-Devlet',
  'age.verified': 'O servidor confirmou uma prova de idade válida.',
  'terms.accept': 'Aceitar e continuar',
  'terms.accepting': 'A guardar…',
  'terms.body':
    'O que aceitaste antes não abrange a versão {{version}}. Lê os rascunhos legais da beta antes de continuares.',
  'terms.checking': 'A verificar…',
  'terms.consent': 'Aceito os termos de serviço atuais e li o aviso de privacidade.',
  'terms.eyebrow': 'Novos termos',
  'terms.first': 'Ainda não aceitaste os termos. Lê a versão {{version}} antes de continuares.',
  'terms.label': 'Novos termos da Corvela',
  'terms.note': 'Estes documentos são rascunhos em revisão jurídica. São registadas a versão e a hora do servidor.',
  'terms.retry': 'Tentar outra vez',
  'terms.signOut': 'Terminar sessão',
  'terms.title': 'Lê os novos termos da Corvela',
  'terms.uncheckedBody': 'Tenta outra vez quando a ligação voltar e continua onde estavas.',
  'terms.uncheckedEyebrow': 'Sem ligação',
  'terms.uncheckedTitle': 'Não conseguimos confirmar a tua aceitação',
} satisfies Translation<typeof english>;

import type { Translation } from '../../../catalogues/catalogue.ts';
import type { help as english } from '../../en/late/help.ts';

export const help = {
  actions: 'Obter ajuda',
  connected: 'Com ligação',
  'contact.answer': 'Respondemos por e-mail.',
  'contact.copied': 'Relatório copiado. Podes enviá-lo quando a ligação voltar.',
  'contact.copy': 'Copiar relatório offline',
  'contact.description': 'Descrição',
  'contact.failed': 'Não foi possível preparar o relatório. Tenta outra vez.',
  'contact.hint': 'O diagnóstico só é preparado se fores tu a exportá-lo.',
  'contact.received': 'Recebemos o teu pedido.',
  'contact.required': 'Escreve um assunto e uma breve descrição.',
  'contact.sending': 'A enviar…',
  'contact.subject': 'Assunto',
  'contact.submit': 'Enviar em segurança',
  'contact.title': 'Escreve-nos',
  'diagnostics.canceled': 'Exportação cancelada.',
  'diagnostics.export': 'Exportar diagnóstico',
  'diagnostics.exported': 'Diagnóstico exportado.',
  'diagnostics.exporting': 'A exportar…',
  'diagnostics.failed': 'Não foi possível exportar o diagnóstico.',
  'diagnostics.hint': 'O ficheiro JSON não inclui credenciais nem mensagens privadas.',
  'diagnostics.title': 'Diagnóstico',
  'legal.acceptableUse': 'Utilização aceitável',
  'legal.guidelines': 'Regras da comunidade',
  'legal.privacy': 'Privacidade',
  'legal.terms': 'Termos',
  'legal.title': 'Documentos legais',
  noMatch: 'Nenhum tema de ajuda corresponde a esta pesquisa.',
  offline: 'Ajuda offline',
  offlineHint: 'Mesmo offline podes ler a ajuda, copiar um relatório e exportar o diagnóstico.',
  resetSearch: 'Limpa a pesquisa para veres todos os temas.',
  search: 'Pesquisar na ajuda',
  'topic.communities.steps':
    'Em «Descobrir» encontras comunidades abertas a toda a gente. Umas deixam-te entrar logo, outras perguntam primeiro.\nAlguém te convidou? Carrega na ligação, ou escolhe «Tenho um convite» em «Comunidades» e cola-a aí. Se já não funcionar, pede uma nova.\nPodes ler, mas não escrever? Então estás só a espreitar: entra primeiro. Em alguns canais só escreve quem gere a comunidade.\nA comunidade é tua? O menu ao lado do nome leva a tudo o que podes mudar.',
  'topic.communities.summary': 'Encontra uma, entra e participa.',
  'topic.communities.title': 'Comunidades',
  'topic.communities.words':
    'grupo, servidor, canal, entrar, ligação de convite, convite, sair, membros, funções, moderador, descobrir',
  'topic.direct-messages.steps':
    'Enter envia a mensagem, Shift + Enter começa uma linha nova.\nQuem não está entre os teus amigos pode receber a tua primeira mensagem como pedido. Podes continuar quando o aceitar.\nNão consegues escrever a alguém? Talvez só aceite mensagens de amigos. Um pedido de amizade pode ajudar.\nAlguém te incomoda? Abre o menu no topo do chat: aí podes silenciar, bloquear ou denunciar essa pessoa. Ela não fica a saber.\nQuem te pode escrever escolhes tu, nas definições de privacidade.',
  'topic.direct-messages.summary': 'Escreve, e escolhe quem te escreve.',
  'topic.direct-messages.title': 'Mensagens diretas',
  'topic.direct-messages.words':
    'md, dm, chat, escrever, enviar, pedido, bloquear, silenciar, denunciar, desconhecido, spam, assédio, privado',
  'topic.export-diagnostics.steps':
    'Escolhe «Exportar diagnóstico» nesta página e onde guardar o ficheiro.\nDá-lhe uma vista de olhos: é texto simples. Não inclui palavras-passe, chaves nem mensagens privadas.\nEscreve-nos primeiro e envia o ficheiro quando to pedirmos. Nunca acrescentes palavras-passe, códigos ou mensagens privadas.',
  'topic.export-diagnostics.summary': 'Um ficheiro que nos mostra o que falha.',
  'topic.export-diagnostics.title': 'Exportar diagnóstico',
  'topic.export-diagnostics.words': 'registo, log, ficheiro, json, guardar, detalhes técnicos',
  'topic.feed.steps':
    '«Início» mostra menções, respostas e publicações das tuas comunidades. Em «A seguir» ficam só as pessoas que segues.\nAinda não há nada? Entra numa comunidade ou segue alguém, e as publicações aparecem aqui.\nDemasiado de uma vez? «Filtrar» mostra só o que está por ler, guardado ou é de hoje.\nO marcador de uma publicação guarda-a para mais tarde. Voltas a encontrá-la em «Guardados».\nUma publicação só se abre no seu canal enquanto puderes ler esse canal.',
  'topic.feed.summary': 'Vê as novidades e guarda o que importa.',
  'topic.feed.title': 'Feed',
  'topic.feed.words': 'início, publicação, menção, seguir, marcador, guardado, filtro, vazio, notícias',
  'topic.getting-started.steps':
    'À esquerda estão os teus lugares: «Início» mostra as novidades, «Mensagens» é para ti e os teus amigos, e em «Comunidades» encontras grupos.\nProcuras alguém? Abre «Amigos» e escreve o nome.\nA pesquisa no topo encontra pessoas, comunidades, canais e ajuda, onde quer que estejas.\nO teu nome, a palavra-passe, o idioma e o aspeto estão nas definições. Abrem-se com a roda dentada em baixo à esquerda.',
  'topic.getting-started.summary': 'Orienta-te e encontra os teus amigos.',
  'topic.getting-started.title': 'Primeiros passos',
  'topic.getting-started.words':
    'começar, novo aqui, encontrar amigos, conta, perfil, palavra-passe, e-mail, idioma, definições, modo escuro',
  'topic.install-update.steps':
    'Abre as definições de atualização. Mostram a tua versão e procuram uma mais recente.\nSe houver, transfere-a aí e reinicia para a instalar. O que escreveste e ainda não enviaste mantém-se.\nA Corvela não se consegue atualizar sozinha? Transfere a versão mais recente de {{website}} e instala-a por cima da antiga.\nO Windows pergunta se confias no ficheiro? Aceita só se vier de {{website}}.',
  'topic.install-update.summary': 'A versão mais recente, em segurança.',
  'topic.install-update.title': 'Instalar e atualizar',
  'topic.install-update.words': 'atualização, nova versão, transferir, instalador, windows, reinstalar',
  'topic.report-problem.steps':
    'Escreve o que fizeste, o que esperavas e o que aconteceu em vez disso. Deixa de fora palavras-passe e mensagens privadas.\nEnquanto houver ligação, o teu pedido chega-nos logo. Esta página diz-te se chegou, e respondemos por e-mail.\nSem ligação? Copia o relatório. Ninguém o tem até o enviares.\nO envio não funciona? Escreve para {{email}}. Lê o diagnóstico antes de o anexares.',
  'topic.report-problem.summary': 'Conta-nos o que aconteceu e ajudamos.',
  'topic.report-problem.title': 'Comunicar um problema',
  'topic.report-problem.words': 'apoio, contacto, erro, bug, sugestão, reclamação, e-mail, escrever-vos, pessoa',
  'topic.troubleshooting.steps':
    'Sem ligação? O topo da janela diz-te. As tuas mensagens esperam e seguem sozinhas.\nAlgo bloqueou? Sai da Corvela e abre-a de novo. Se fechar só esconde a janela, sai pelo ícone junto ao relógio.\nSem notificações? Vê se «Não incomodar» está desligado e se o teu sistema permite as notificações da Corvela.\nContinua igual? Reinicia em modo de segurança a partir das definições avançadas. A Corvela funciona então só com o essencial.\nSe nada ajudar, escreve-nos o que fizeste e o que viste.',
  'topic.troubleshooting.summary': 'Quando algo bloqueia ou não chega.',
  'topic.troubleshooting.title': 'Resolver problemas',
  'topic.troubleshooting.words':
    'falha, bloqueado, lento, avariado, offline, sem ligação, internet, sem notificações, não carrega, reiniciar, modo de segurança',
  'topic.voice-screen-share.steps':
    'Ninguém te ouve? Vê o teu microfone na sala: se está riscado, está desligado.\nEstá ligado e continuam sem te ouvir? Testa-o nas definições de voz. Se a barra não se mexer, escolhe outro microfone ou permite-o à Corvela nas definições do teu sistema.\nNão ouves ninguém? Vê se os auscultadores na sala não estão riscados e ouve o som de teste nas definições de voz.\nPara mostrares o ecrã, entra primeiro na sala. Partilha uma só janela em vez do ecrã inteiro, para ninguém ver as tuas mensagens ou palavras-passe.\nPartilhas até parares ou saíres. Os outros podem gravar o que veem e ouvem.',
  'topic.voice-screen-share.summary': 'Ninguém te ouve, ou não ouves ninguém.',
  'topic.voice-screen-share.title': 'Voz e partilha de ecrã',
  'topic.voice-screen-share.words':
    'micro, microfone, auscultadores, altifalante, som, áudio, câmara, chamada, eco, mudo, não me ouvem, ecrã preto',
  topics: 'Temas de ajuda',
} satisfies Translation<typeof english>;

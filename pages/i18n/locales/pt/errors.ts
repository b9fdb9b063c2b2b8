import type { Translation } from '../../catalogues/catalogue.ts';
import type { errors as english } from '../en/errors.ts';

export const errors = {
  'attachment.blockedBody': 'Não é seguro mostrar este anexo.',
  'attachment.blockedTitle': 'Anexo indisponível',
  'attachment.pendingBody': 'Estamos a verificar esta imagem antes de a mostrar.',
  'attachment.pendingTitle': 'A verificar o anexo',
  'attachment.retry': 'Verificar outra vez',
  'attachment.retryFailed': 'Não foi possível verificar o anexo. Tenta daqui a pouco.',
  'attachment.retrying': 'A verificar…',
  'recovery.continue': 'Continuar normalmente',
  'recovery.crashBody':
    'A janela foi abaixo da última vez. A tua sessão está intacta. Se exportares os registos, os dados sensíveis ficam ocultos.',
  'recovery.detected': 'Detetado',
  'recovery.exportLogs': 'Exportar registos',
  'recovery.footnote':
    'Palavras-passe, tokens, cookies, cabeçalhos de autenticação e outros segredos são ocultados antes de exportar.',
  'recovery.kicker': 'Recuperação',
  'recovery.logId': 'ID do registo',
  'recovery.resetSettings': 'Repor definições locais',
  'recovery.safeMode': 'Modo de segurança',
  'recovery.title': 'A Corvela recuperou de um problema',
  'recovery.type': 'Tipo',
  'recovery.uncleanBody':
    'Da última vez, a Corvela pode não ter fechado bem. Continua normalmente ou arranca com os serviços opcionais em pausa.',
  'startup.body':
    'As tuas mensagens e definições estão a salvo. Reinicia ou arranca com os serviços opcionais em pausa.',
  'startup.clearRecovery': 'Apagar registo de recuperação',
  'startup.copyDetails': 'Copiar detalhes para o apoio',
  'startup.copyDetailsHint': 'Copia um resumo curto para o apoio, sem dados sensíveis.',
  'startup.copyFailed': 'Não foi possível copiar os detalhes. Experimenta exportar os registos.',
  'startup.detailsCopied': 'Detalhes copiados',
  'startup.developerDiagnostics': 'Diagnóstico para programação (só em desenvolvimento local)',
  'startup.exportFailed': 'Não foi possível exportar os registos. Copia antes os detalhes para o apoio.',
  'startup.exportLogs': 'Exportar registos',
  'startup.exportLogsHint': 'Guarda os registos num ficheiro neste dispositivo, sem dados sensíveis.',
  'startup.guidanceBody':
    'Começa por reiniciar. Se não ajudar, abre o modo de segurança ou envia os detalhes à nossa equipa.',
  'startup.guidanceTitle': 'O que podes fazer',
  'startup.kicker': 'Arranque',
  'startup.logsExported': 'Registos exportados',
  'startup.recordSaved': 'Ficou guardado neste dispositivo um registo de recuperação, sem dados sensíveis.',
  'startup.recoveryCleared': 'Registo de recuperação apagado',
  'startup.restart': 'Reiniciar a Corvela',
  'startup.safeMode': 'Arrancar em modo de segurança',
  'startup.safeModeHint': 'Arranca a Corvela com os serviços opcionais em pausa.',
  'startup.title': 'A Corvela não conseguiu arrancar',
} satisfies Translation<typeof english>;

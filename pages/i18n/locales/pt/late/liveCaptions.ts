import type { Translation } from '../../../catalogues/catalogue.ts';
import type { liveCaptions as english } from '../../en/late/liveCaptions.ts';

export const liveCaptions = {
  agree: 'Permito este tratamento nesta transmissão.',
  ai: 'Legendas por IA · podem conter erros',
  audio: 'Som da transmissão',
  audioDubbed: '{{language}} · dobragem por IA',
  audioOriginal: 'Som original',
  dubAgree:
    'Permito que o que digo seja traduzido e dobrado com o meu modelo de voz verificado durante esta transmissão. Posso retirar o consentimento ao parar.',
  enable: 'Permitir legendas nesta transmissão',
  language: 'Língua falada',
  notice:
    'O teu microfone e o som partilhado serão tratados pela OpenAI para criar legendas e traduções. Só se inclui o som da tua transmissão. A Corvela não guarda nem o som nem as legendas.',
  off: 'Ativa a tradução em direto em Definições → Idioma e região.',
  original: 'Ver original',
  start: 'Iniciar legendas',
  stillRunning: 'As legendas ainda estão a correr. Terminam assim que a ligação voltar.',
  stop: 'Parar as legendas e retirar o consentimento',
  title: 'Tradução em direto',
  translated: 'Ver tradução',
  unavailable: 'A tradução em direto não está disponível de momento.',
  wait: 'À espera das legendas em direto…',
} satisfies Translation<typeof english>;

import type { Translation } from '../../../catalogues/catalogue.ts';
import type { dubbing as english } from '../../en/late/dubbing.ts';

export const dubbing = {
  about:
    'Grava apenas a tua própria voz. A Corvela envia as amostras à ElevenLabs para verificar que é tua e treinar o modelo. São precisos pelo menos 30 minutos. Cada transmissão pede um consentimento à parte.',
  begin: 'Começar',
  challenge: 'Obter o texto de verificação',
  failed: 'Não foi possível concluir o passo. Verifica o acesso ao microfone ou tenta outra vez.',
  language: 'A tua voz fala',
  notOpen: 'A dobragem ainda não está disponível para ti.',
  read: 'Lê em voz alta, com a tua própria voz, o texto da imagem.',
  ready: 'A tua voz está pronta para a dobragem.',
  record: 'Gravar',
  refresh: 'Verificar o estado',
  remove: 'Remover a minha voz',
  removeAsk: 'Remover o teu modelo de voz e as amostras?',
  send: 'Enviar a gravação',
  stop: 'Parar a gravação',
  title: 'Configura a tua voz de dobragem',
  train: 'Treinar a voz',
} satisfies Translation<typeof english>;

import type { Translation } from '../../../catalogues/catalogue.ts';
import type { liveCaptions as english } from '../../en/late/liveCaptions.ts';

export const liveCaptions = {
  agree: 'J’autorise ce traitement pour cette diffusion.',
  ai: 'Sous-titres par IA · erreurs possibles',
  audio: 'Son de la diffusion',
  audioDubbed: '{{language}} · doublage par IA',
  audioOriginal: 'Son d’origine',
  dubAgree:
    'J’autorise la traduction et le doublage de mes paroles avec mon modèle de voix vérifié pendant cette diffusion. Je peux retirer cet accord en arrêtant.',
  enable: 'Autoriser les sous-titres pour cette diffusion',
  language: 'Langue parlée',
  notice:
    'Ton micro et le son partagé seront traités par OpenAI pour créer des sous-titres et des traductions. Seul le son de ta diffusion est concerné. Corvela n’enregistre ni le son ni les sous-titres.',
  off: 'Active la traduction en direct dans Paramètres → Langue et région.',
  original: 'Afficher l’original',
  start: 'Lancer les sous-titres',
  stillRunning: 'Les sous-titres tournent encore. Ils s’arrêteront dès que la connexion reviendra.',
  stop: 'Arrêter les sous-titres et retirer mon accord',
  title: 'Traduction en direct',
  translated: 'Afficher la traduction',
  unavailable: 'La traduction en direct est momentanément indisponible.',
  wait: 'En attente des sous-titres en direct…',
} satisfies Translation<typeof english>;

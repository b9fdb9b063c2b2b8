/*
 * Provides the French texts for setting up a dubbing voice, from the explanation and the
 * verification text through recording and training to removal. The keys are in alphabetical order,
 * which is not the order of the procedure: the wording implies obtaining a text, reading it aloud,
 * sending the recording and then training. English is imported as a type only.
 */
import type { Translation } from '../../../catalogues/catalogue.ts';
import type { dubbing as english } from '../../en/late/dubbing.ts';

/**
 * The about text carries the terms a person relies on before recording: only their own voice,
 * samples sent to an outside service, at least 30 minutes of audio, and consent asked for each
 * broadcast. These are fixed words with no slot, so a change in any of those conditions has to be
 * made here too. removeAsk names both the voice model and the samples, so the confirmation covers
 * more than the shorter label in remove suggests.
 */
export const dubbing = {
  about:
    'Enregistre uniquement ta propre voix. Corvela envoie les échantillons à ElevenLabs pour vérifier qu’elle est à toi et entraîner le modèle. Il faut au moins 30 minutes. Ton accord est demandé à chaque diffusion.',
  begin: 'Commencer',
  challenge: 'Obtenir le texte de vérification',
  failed: 'L’étape n’a pas abouti. Vérifie l’accès au micro ou réessaie.',
  language: 'Ta voix parle',
  notOpen: 'Le doublage n’est pas encore disponible pour toi.',
  read: 'Lis à voix haute, avec ta propre voix, le texte de l’image.',
  ready: 'Ta voix est prête pour le doublage.',
  record: 'Enregistrer',
  refresh: 'Vérifier l’état',
  remove: 'Supprimer ma voix',
  removeAsk: 'Supprimer ton modèle vocal et les échantillons ?',
  send: 'Envoyer l’enregistrement',
  stop: 'Arrêter l’enregistrement',
  title: 'Configure ta voix de doublage',
  train: 'Entraîner la voix',
} satisfies Translation<typeof english>;

/*
 * Provides the texts for a failed start of the application: what went wrong, a cause, a report
 * that can be copied, and the ways to try again. The cause is chosen among the startup.reason
 * entries, with unknown as the wording for an unidentified error. One sentence is split over three
 * entries so that its middle part can be a link, which makes those three dependent on each other.
 */
import type { Translation } from '../../../catalogues/catalogue.ts';
import type { startup as english } from '../../en/builtIn/startup.ts';

/**
 * The support sentence reads supportBefore, supportLink, supportAfter, although the alphabetical
 * key order puts After first. Joined, it gives « …transmets l’ID du rapport à l’ » + « assistance
 * » + « . Le rapport ne contient… ». The first part therefore ends in an elided article with no
 * space, and the last one starts with the full stop. A new link word beginning with a consonant
 * would break the elision, so change the parts together. supportAfter also promises that the
 * report holds no password, token or private message; that must stay true of the report's content.
 */
export const startup = {
  'startup.copyFailed': 'Support details could not be copied. Try exporting the logs instead.',
  'startup.copyRecord': 'Copier le rapport',
  'startup.detailsCopied': 'Support details copied',
  'startup.failureBody':
    'Un problème est survenu pendant la connexion. Tes données sont en sécurité, rien n’a été supprimé.',
  'startup.failureTitle': 'Corvela n’a pas pu s’ouvrir',
  'startup.reason.local': 'Données locales illisibles',
  'startup.reason.timeout': 'La connexion a pris trop de temps',
  'startup.reason.unknown': 'Erreur inconnue',
  'startup.reason.version': 'Versions incompatibles',
  'startup.reasonLabel': 'CAUSE',
  'startup.recordCopied': 'Rapport copié',
  'startup.recordLabel': 'ID DU RAPPORT',
  'startup.retry': 'Réessayer',
  'startup.retryAgain': 'Toujours rien – essaie le mode sans échec',
  'startup.safeModeShort': 'Mode sans échec',
  'startup.supportAfter': '. Le rapport ne contient ni mot de passe, ni jeton, ni message privé.',
  'startup.supportBefore': 'Si le problème persiste, transmets l’ID du rapport à l’',
  'startup.supportLink': 'assistance',
} satisfies Translation<typeof english>;

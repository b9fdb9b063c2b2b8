import type { Translation } from '../../catalogues/catalogue.ts';
import type { account as english } from '../en/account.ts';

export const account = {
  'linking.AUTH_IDENTITY_ALREADY_LINKED': 'Ce compte est déjà associé à un compte Corvela.',
  'linking.AUTH_LINKING_DISABLED': 'L’association de comptes est désactivée. Réessaie plus tard.',
  'linking.AUTH_NETWORK_ERROR': 'Vérifie ta connexion, puis réessaie.',
  'linking.AUTH_RATE_LIMITED': 'Trop de tentatives. Attends un peu et réessaie.',
  'linking.AUTH_SESSION_FAILED': 'Ta session a expiré. Reconnecte-toi.',
  'linking.connecting': 'Termine l’association dans ton navigateur.',
  'linking.disconnected': 'Le compte a été dissocié.',
  'linking.failure': 'L’association du compte n’a pas pu démarrer. Réessaie.',
  'linking.unavailable': 'Indisponible pour le moment',
  'phone.optional':
    'Recommandé pour la sécurité de ton compte. Tu peux passer cette étape et y revenir dans les Paramètres.',
  'phone.optionalSettings': 'Recommandé pour la sécurité de ton compte. Cette étape est facultative.',
  'phone.title': 'Vérification du téléphone',
  'phone.unavailable': 'La vérification du téléphone est indisponible pour le moment.',
  'quickLock.body': 'Tu restes connecté. Tes messages sont masqués jusqu’au déverrouillage.',
  'quickLock.eyebrow': 'Verrouillage rapide',
  'quickLock.password': 'Mot de passe du compte',
  'quickLock.title': 'Corvela est verrouillé',
  'quickLock.unlock': 'Déverrouiller',
  'quickLock.wrongPassword': 'Ce mot de passe est incorrect.',
} satisfies Translation<typeof english>;

/*
 * Supplies the French wording for account matters: linking an outside sign-in, phone verification,
 * the quick lock, refused requests, open sessions and the support window. It is one flat object
 * with no functions or state, so the dotted key prefix is all that groups related texts. The
 * English object is imported for its type alone; that import is erased on compilation, so this
 * module does not pull the English texts in at run time. The closing satisfies clause compares the
 * object with that type during type checking and leaves the object's own inferred type in place.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { account as english } from '../en/account.ts';

/**
 * Keys are identifiers and stay as they are; only the values are French. Support topics come as a
 * body and a title under one slug, and \n inside a body separates paragraphs, so
 * support.account.body yields three. Names in double braces, such as {{link}} or {{email}}, are
 * left untranslated because they are slots, not words. The typographic ’ also matters to the
 * syntax: a straight apostrophe would end the single-quoted string. Some values state commitments,
 * such as the 30-day reply in support.privacy.body, and nothing here derives them, so a change of
 * policy needs a matching edit.
 */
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
  'phone.recommended': 'Recommandé pour la sécurité de ton compte. Cette étape est facultative.',
  'phone.recommendedLater':
    'Recommandé pour la sécurité de ton compte. Tu peux passer cette étape et y revenir dans les paramètres.',
  'phone.title': 'Vérification du téléphone',
  'phone.unavailable': 'La vérification du téléphone est indisponible pour le moment.',
  'quickLock.body': 'Ta session reste ouverte. Tes messages sont masqués jusqu’au déverrouillage.',
  'quickLock.eyebrow': 'Verrouillage rapide',
  'quickLock.noPassword': 'Pas de mot de passe ? Déconnecte-toi, puis reconnecte-toi comme d’habitude.',
  'quickLock.password': 'Mot de passe du compte',
  'quickLock.title': 'Corvela est verrouillé',
  'quickLock.unlock': 'Déverrouiller',
  'quickLock.wrongPassword': 'Ce mot de passe est incorrect.',
  'refusal.EXPORT_EXPIRED': 'Cette copie n’est plus valable. Demandes-en une nouvelle.',
  'refusal.EXPORT_FAILED': 'Corvela n’a pas pu préparer la copie de tes données.',
  'refusal.OWNED_COMMUNITIES': 'Transmets d’abord les communautés qui t’appartiennent.',
  'sessions.confirmOthers': 'Déconnecter toutes les autres sessions de ce compte ?',
  'sessions.current': 'Session actuelle',
  'sessions.desktop': 'Application de bureau',
  'sessions.empty': 'Aucune session ouverte.',
  'sessions.end': 'Déconnecter',
  'sessions.ended': 'La session est déconnectée.',
  'sessions.endedLater':
    'Toutes les autres sont déconnectées. Là où Corvela est encore à l’écran, cela peut prendre un moment.',
  'sessions.endFailed': 'La session n’a pas pu être fermée. Actualise la liste et réessaie.',
  'sessions.endOthers': 'Déconnecter toutes les autres',
  'sessions.intro': 'Vérifie sur quels appareils ton compte est connecté.',
  'sessions.lastUsed': 'Dernière utilisation',
  'sessions.loadFailed': 'Les sessions n’ont pas pu être chargées. Réessaie.',
  'sessions.loading': 'Chargement des sessions…',
  'sessions.password': 'Mot de passe actuel',
  'sessions.passwordIntro': 'Saisis à nouveau ton mot de passe pour continuer cette action sensible.',
  'sessions.passwordUnavailable': 'La vérification est momentanément indisponible. Réessaie dans un instant.',
  'sessions.retry': 'Réessayer',
  'sessions.signedOut': 'Connecte-toi pour voir tes sessions.',
  'sessions.title': 'Sessions ouvertes',
  'sessions.unknownBrowser': 'Navigateur inconnu',
  'sessions.unknownDevice': 'Appareil inconnu',
  'sessions.web': 'Web',
  'sessions.wrongPassword': 'Le mot de passe ne correspond pas. Tu peux réessayer.',
  'support.account.body':
    'Mot de passe oublié ? Choisis-en un nouveau avec « {{link}} » sur l’écran de connexion. Si le lien n’arrive pas en quelques minutes, regarde dans tes spams.\nSi l’e-mail de confirmation n’est pas arrivé, tu peux en demander un autre sur l’écran d’inscription. Seul le dernier lien fonctionne.\nSi tu n’as plus accès à ton appli d’authentification, écris-nous depuis l’adresse e-mail de ton compte. N’envoie jamais tes codes.',
  'support.account.title': 'Compte et connexion',
  'support.age-policy.body':
    'L’âge minimum dépend de ton pays. En Turquie, seuls les adultes peuvent s’inscrire.\nLa vérification officielle de l’âge n’est pas encore ouverte. N’envoie jamais de pièce d’identité à quelqu’un qui prétend écrire de notre part.\nSi on t’a refusé l’accès par erreur à cause de ton âge, tu peux demander un réexamen.',
  'support.age-policy.title': 'Âge minimum',
  'support.closeAria': 'Fermer les informations d’assistance',
  'support.contact': 'Écris-nous',
  'support.content-appeals.body':
    'Si tu ne peux pas utiliser l’application, signale un contenu nuisible par e-mail, avec son lien et une courte description.\nSi tu contestes une décision te concernant, indique sa date et pourquoi elle te semble injuste. Une autre personne la réexaminera.\nPour un droit d’auteur, une marque ou un droit de la personnalité, ajoute de quoi prouver que ce droit t’appartient.',
  'support.content-appeals.title': 'Signalements, recours et droits',
  'support.contentAria': 'Informations d’assistance',
  'support.email-preferences.body':
    'Tu peux te désabonner de la newsletter avec le lien en bas de chaque e-mail ou dans les paramètres.\nTu recevras les e-mails sur la sécurité et ton compte tant que celui-ci existe.',
  'support.email-preferences.title': 'Newsletter et e-mails',
  'support.howTo':
    'Indique « Corvela » et le type de demande dans l’objet. Raconte brièvement ce qui s’est passé, sur quel appareil et vers quelle heure. Si cela concerne un compte, écris depuis l’adresse e-mail de ce compte.',
  'support.intro':
    'Pas besoin de te connecter pour obtenir de l’aide, faire une demande sur tes données ou signaler un contenu.',
  'support.privacy.body':
    'Envoie tes demandes sur tes données (loi KVKK) à {{email}}. Nous répondons sous 30 jours.\nPour supprimer ton compte, connecte-toi et va dans les paramètres. Si tu ne peux pas te connecter, écris depuis l’adresse e-mail du compte.',
  'support.privacy.title': 'Données personnelles et suppression du compte',
  'support.security.body':
    'Si tu penses que quelqu’un d’autre a accédé à ton compte, change tout de suite ton mot de passe, déconnecte les autres sessions dans les paramètres et préviens-nous.\nSi tu as trouvé une faille, envoie les détails uniquement à {{email}} et ne les partage avec personne tant que nous ne l’avons pas corrigée.',
  'support.security.title': 'Sécurité du compte et failles',
  'support.social-sign-in.body':
    'Ces boutons ouvrent la page de connexion dans ton navigateur. À la fin, il te demande s’il peut rouvrir Corvela : accepte, et c’est fait.\nSi ce compte est déjà associé à un autre compte Corvela, connecte-toi d’abord avec cet autre compte, puis gère les comptes associés dans les paramètres.',
  'support.social-sign-in.title': 'Connexion avec Steam, Google et Apple',
  'support.support-scope.body':
    'Nous t’aidons pour tout ce qui touche aux comptes, aux paiements, à la sécurité et aux problèmes de l’application. Pour les règles d’une communauté, écris à ses admins ; pour tout le reste, à {{email}}.\nCorvela n’est pas un service d’urgence. En cas de danger, appelle le 112 ou le numéro d’urgence de ton pays.',
  'support.support-scope.title': 'Ce que fait l’assistance',
  'support.title': 'Centre d’assistance Corvela',
  'support.warning':
    'Ouvrir cette fenêtre n’envoie rien. N’envoie jamais de mot de passe, de code à usage unique, de clé de récupération, de données de paiement ni de pièce d’identité inutile.',
  'support.website': 'Site de l’entreprise : {{website}}',
} satisfies Translation<typeof english>;

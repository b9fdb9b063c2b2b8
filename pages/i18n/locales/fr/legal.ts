import type { Translation } from '../../catalogues/catalogue.ts';
import type { legal as english } from '../en/legal.ts';

export const legal = {
  'age.checking': 'Vérification de l’âge requis…',
  'age.failed': 'Impossible de vérifier l’âge. L’accès n’est pas accordé ; tu peux réessayer.',
  'age.featureRequired':
    'Cette fonction demande une vérification de l’âge. En Türkiye, utilise un justificatif d’âge e-Devlet.',
  'age.minimum':
    'Les moins de 15 ans ne peuvent ni activer de compte ni accéder au service. Un âge déclaré ou l’acceptation des conditions ne prouve pas l’âge. De 15 à 17 ans, l’accès reste fermé tant que les protections exigées et la vérification autorisée ne sont pas prêtes.',
  'age.openFailed':
    'Impossible d’ouvrir la fenêtre de vérification officielle. Autorise les fenêtres pop-up et réessaie.',
  'age.pending':
    'La vérification officielle s’est ouverte dans une autre fenêtre. Actualise quand le serveur aura reçu le résultat ; ouvrir la fenêtre ne suffit pas.',
  'age.refresh': 'Actualiser le statut',
  'age.regionPolicyUnavailable':
    'Aucune règle d’accès n’est en vigueur pour cette région. Contacte l’assistance ; changer le pays de ton profil ne donne pas accès.',
  'age.regionReviewRequired':
    'Le serveur n’a pas encore examiné la région d’accès de ton compte. Ce n’est pas un résultat de vérification d’âge. Contacte l’assistance pour demander un examen.',
  'age.required': 'Confirme par la voie officielle que tu as l’âge requis avant de continuer.',
  'age.restricted':
    'L’accès est fermé en raison de l’âge. Si tu penses que c’est une erreur, tu peux demander gratuitement, en turc, qu’une personne réexamine ton cas.',
  'age.signIn': 'Connecte-toi pour voir ce qui s’applique à toi.',
  'age.start': 'Lancer la vérification officielle',
  'age.starting': 'Lancement…',
  'age.support': 'Contester une décision sur l’âge / assistance',
  'age.title': 'Âge requis',
  'age.unavailable':
    'La vérification officielle de l’âge est indisponible pour le moment. Cet écran ne vérifie pas ton âge et n’accorde aucun accès.',
  'age.uploadFailed': 'Impossible de vérifier le jeton. Contrôle le jeton officiel et réessaie.',
  'age.uploadToken': 'Envoie ton jeton de vérification d’âge e-Devlet',
  'age.verified': 'Le serveur a confirmé une preuve valable de l’âge requis.',
  'terms.accept': 'Accepter et continuer',
  'terms.accepting': 'Enregistrement…',
  'terms.body':
    'Ton accord précédent ne couvre pas la version {{version}}. Lis les projets juridiques de la bêta avant de continuer.',
  'terms.checking': 'Vérification…',
  'terms.consent': 'J’accepte les conditions d’utilisation actuelles et j’ai lu la politique de confidentialité.',
  'terms.eyebrow': 'Conditions modifiées',
  'terms.first': 'Tu n’as pas encore accepté les conditions. Lis la version {{version}} avant de continuer.',
  'terms.label': 'Nouvelles conditions de Corvela',
  'terms.note':
    'Ces documents sont des projets en cours de relecture juridique. La version et l’heure du serveur sont enregistrées.',
  'terms.retry': 'Réessayer',
  'terms.signOut': 'Se déconnecter',
  'terms.title': 'Lis les nouvelles conditions de Corvela',
  'terms.uncheckedBody': 'Réessaie quand la connexion sera rétablie, puis continue.',
  'terms.uncheckedEyebrow': 'Pas de connexion',
  'terms.uncheckedTitle': 'Impossible de vérifier ton accord',
} satisfies Translation<typeof english>;

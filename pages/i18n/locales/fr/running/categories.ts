import type { Translation } from '../../../catalogues/catalogue.ts';
import type { categories as english } from '../../en/running/categories.ts';

export const categories = {
  add: 'Créer une catégorie',
  'archive.body': 'Ses produits quittent ce brouillon. Ta page reste telle quelle jusqu’à la prochaine publication.',
  'archive.confirm': 'Ajouter l’archivage au brouillon',
  'archive.title': 'Préparer cette catégorie à l’archivage ?',
  'archive.verb': 'Archiver',
  capacity: 'Les produits distincts du brouillon et les liens de profil conservés occupent au plus 6 places ensemble.',
  'categoryRead.BUSINESS_VERIFICATION_REQUIRED':
    'Les catégories de cette entreprise sont indisponibles pour le moment.',
  'categoryRead.OTHER': 'L’action n’a pas abouti. Ton brouillon est conservé ; vérifie-le et réessaie.',
  'categoryRead.PERMISSION_DENIED': 'Les catégories de cette entreprise sont indisponibles pour le moment.',
  'categoryRefusal.BUSINESS_VERIFICATION_REQUIRED':
    'Les catégories de cette entreprise sont indisponibles pour le moment.',
  'categoryRefusal.CATEGORY_CAPACITY_EXCEEDED': 'Il n’y a plus de place dans cette catégorie.',
  'categoryRefusal.CATEGORY_SLOT_OCCUPIED':
    'Cette catégorie ou sa place a changé. Choisis-la à nouveau dans la liste actuelle.',
  'categoryRefusal.INVALID_RESPONSE':
    'L’enregistrement n’a pas été confirmé. Réessaie cette même modification avant d’en commencer une autre.',
  'categoryRefusal.NETWORK':
    'L’enregistrement n’a pas été confirmé. Réessaie cette même modification avant d’en commencer une autre.',
  'categoryRefusal.OTHER': 'L’action n’a pas abouti. Ton brouillon est conservé ; vérifie-le et réessaie.',
  'categoryRefusal.PERMISSION_DENIED': 'Les catégories de cette entreprise sont indisponibles pour le moment.',
  'categoryRefusal.SUGGESTIONS_REFUSED':
    'Les suggestions n’ont pas pu être ajoutées. Vérifie les catégories et les places libres.',
  'categoryRefusal.VALIDATION_ERROR': 'Vérifie le nom et le nom court de la catégorie.',
  'categoryRefusal.VERSION_CONFLICT':
    'Cette catégorie ou sa place a changé. Choisis-la à nouveau dans la liste actuelle.',
  changed: 'Modifications pas encore envoyées',
  choose: 'Choisir des produits',
  current: 'Publication actuelle du profil',
  'current.none': 'Aucune catégorie publiée pour l’instant',
  edit: 'Modifier la catégorie',
  empty: 'Pas encore de catégories',
  heading: 'Catégories de l’entreprise',
  hint: 'Range tes produits à la façon de ton entreprise.',
  history: 'Examens précédents',
  'history.latest': 'Les 25 derniers envois sont affichés.',
  kept: 'Lien de profil conservé',
  missing: 'Informations du produit indisponibles',
  moreAria: 'Plus d’actions pour {{name}}',
  name: 'Nom de la catégorie',
  'new': 'Nouvelle catégorie',
  outdated: 'Le brouillon a changé depuis cet envoi. La nouvelle disposition doit être examinée à son tour.',
  overtaken: 'Dépassé par des modifications plus récentes',
  places: '{{count}} / {{most}} places pour des produits',
  'publicationRead.BUSINESS_VERIFICATION_REQUIRED':
    'Les informations de publication de cette entreprise sont indisponibles pour le moment.',
  'publicationRead.OTHER': 'L’action n’a pas abouti. Actualise les informations avant de réessayer.',
  'publicationRead.PERMISSION_DENIED':
    'Les informations de publication de cette entreprise sont indisponibles pour le moment.',
  'publicationRefusal.BUSINESS_VERIFICATION_REQUIRED':
    'Les informations de publication de cette entreprise sont indisponibles pour le moment.',
  'publicationRefusal.INVALID_RESPONSE':
    'Le résultat n’a pas été confirmé. Réessaie cette même action avant d’en commencer une autre.',
  'publicationRefusal.NETWORK':
    'Le résultat n’a pas été confirmé. Réessaie cette même action avant d’en commencer une autre.',
  'publicationRefusal.OTHER': 'L’action n’a pas abouti. Actualise les informations avant de réessayer.',
  'publicationRefusal.PERMISSION_DENIED':
    'Les informations de publication de cette entreprise sont indisponibles pour le moment.',
  'publicationRefusal.REVIEW_REQUIRED':
    'Le brouillon a changé depuis cet envoi. La nouvelle disposition doit être examinée à son tour.',
  'publicationRefusal.VERSION_CONFLICT': 'L’action n’a pas abouti. Actualise les informations avant de réessayer.',
  'publish.body':
    'Les affectations examinées de catégories et de produits s’appliquent ensemble. La publication des produits et les droits publicitaires restent indépendants.',
  'publish.confirm': 'Confirmer la publication',
  'publish.question': 'Appliquer cette version approuvée à ta page ?',
  'publish.verb': 'Publier cette version',
  'publishing.separate':
    'L’examen et la publication sont deux étapes. Une révision approuvée ne change le profil que lorsque tu la publies.',
  'publishing.title': 'Publication sur le profil',
  'retry.action': 'Réessayer la même action',
  'retry.request': 'Relancer la même demande',
  'retry.save': 'Réenregistrer à l’identique',
  'review.changed': 'Le brouillon a changé depuis cet envoi. Personne ne peut plus se prononcer sur cette version.',
  'review.closed': 'Personne ne peut se prononcer sur cette version pour le moment.',
  'review.draft': 'Version du brouillon',
  'review.empty': 'Cette version ne contient aucune catégorie. La publier retire les catégories précédentes.',
  'review.intro':
    'Examine exactement la version soumise : les catégories de l’entreprise et les produits qu’elles contiennent.',
  'review.notPublic': 'Non public',
  'review.products': '{{count}} / {{most}} produits',
  'review.scope':
    'La décision ne porte que sur ce classement. Le profil, les produits et la publicité se décident à part.',
  'review.slot': 'Emplacement {{number}}',
  'review.snapshot': 'Organisation des catégories envoyée',
  'review.status': 'État actuel',
  'review.status.approved': 'Approuvé',
  'review.status.rejected': 'Modifications demandées',
  'review.status.submitted': 'En cours d’examen',
  revision: 'Révision {{number}}',
  save: 'Enregistrer la modification',
  slug: 'Nom court',
  slugHelp: 'Utilise des minuscules, des chiffres, des tirets ou des tirets bas.',
  slugTaken: 'Une autre catégorie porte déjà ce nom court.',
  'submit.body':
    'L’envoi n’approuve aucun produit et ne publie aucun profil. Corvela examine ces affectations séparément.',
  'submit.confirm': 'Confirmer l’envoi',
  'submit.question': 'Envoyer ce brouillon enregistré pour examen ?',
  'suggest.agree': 'J’ai vérifié ces informations et j’accepte qu’elles servent à préparer des suggestions.',
  'suggest.cancel': 'Annuler la préparation',
  'suggest.cancelBody':
    'La demande peut être annulée si la préparation n’a pas commencé. Tu pourras en refaire une plus tard.',
  'suggest.cancelled': 'La préparation précédente a été annulée. Vérifie tes informations et recommence.',
  'suggest.cancelTitle': 'Annuler la préparation des catégories ?',
  'suggest.confirmCancel': 'Annuler la demande',
  'suggest.country': 'Pays (facultatif)',
  'suggest.description': 'Décris ton entreprise',
  'suggest.descriptionHelp': 'Explique ce que tu fais, pour qui, et ce qui distingue ton entreprise.',
  'suggest.example': 'Exemple de test local. Cette suggestion ne vient pas du vrai service d’IA.',
  'suggest.full': 'Places libres : {{count}}. N’en choisis pas plus.',
  'suggest.industry': 'Secteur',
  'suggest.intro':
    'Décris ce que vous faites et laisse l’IA préparer les premières catégories. Modifie les suggestions et choisis celles que tu veux.',
  'suggest.invalid': 'Vérifie les noms et les noms courts des catégories. Chaque nom court doit être unique.',
  'suggest.keep': 'Continuer la préparation',
  'suggest.name': 'Nom de l’entreprise',
  'suggest.privacy': 'Seules les informations saisies ici sont utilisées.',
  'suggest.products': 'Produits et services',
  'suggest.productsHelp': 'Donne des exemples de ce que tu vends ou proposes.',
  'suggest.queued': 'Ta suggestion de catégories attend d’être préparée.',
  'suggest.result': 'Tes suggestions de catégories',
  'suggest.resultHelp': 'Modifie les noms et les noms courts, puis choisis les catégories que tu veux.',
  'suggest.selected': 'Catégories choisies : {{count}}',
  'suggest.slots': 'Les catégories choisies rejoignent les places libres comme brouillon.',
  'suggest.take': 'Ajouter au brouillon',
  'suggest.title': 'Des catégories pour ton entreprise',
  'suggest.unclear': 'Détails à préciser',
  'suggest.verb': 'Préparer des suggestions de catégories',
  'suggest.working': 'Ta suggestion est en préparation.',
  'suggestionRefusal.OTHER': 'L’action n’a pas abouti. Tes informations sont conservées ; vérifie à nouveau l’état.',
  'suggestionRefusal.PRODUCER_NOT_CONFIGURED':
    'La préparation de catégories par IA est indisponible pour l’instant. Tes informations sont conservées ; tu peux organiser les catégories toi-même.',
  'suggestionRequest.INVALID_INPUT':
    'L’action n’a pas abouti. Tes informations sont conservées ; vérifie à nouveau l’état.',
  'suggestionRequest.INVALID_RESPONSE':
    'Le résultat de ta demande n’est pas encore confirmé. Relance la même demande pour continuer.',
  'suggestionRequest.NETWORK':
    'Le résultat de ta demande n’est pas encore confirmé. Relance la même demande pour continuer.',
  'suggestionRequest.PRODUCER_NOT_CONFIGURED':
    'La préparation de catégories par IA est indisponible pour l’instant. Tes informations sont conservées ; tu peux organiser les catégories toi-même.',
  'suggestionRequest.VERSION_CONFLICT':
    'L’action n’a pas abouti. Tes informations sont conservées ; vérifie à nouveau l’état.',
  title: 'Catégories',
  unlisted: 'Les produits à choisir sont indisponibles.',
  view: 'Voir la page',
} satisfies Translation<typeof english>;

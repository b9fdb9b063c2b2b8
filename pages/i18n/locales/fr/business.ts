/*
 * Supplies the French wording of a company's public profile: facts about the company, its posts,
 * products and showcase, how buying works, and what the verified mark means. Everything sits in
 * one flat constant whose key prefixes mirror those sections. The only link to English is a type
 * used for checking, so editing a value here affects French alone.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { business as english } from '../en/business.ts';

/**
 * The slots {{name}}, {{number}} and {{site}} sit inside full sentences, so the words around them
 * can be reordered while the slot names stay untouched. With number 2, for example, showcase.setup
 * reads « Ensemble 2 ». verified.body and verified.explanation both limit the mark to the
 * company's identity and exclude product quality; keep that limit in each, since either may be
 * read without the other. The purchase texts likewise say that payment happens on the seller's
 * site. The capitals after refusal are codes and part of the key, not text to translate.
 */
export const business = {
  'about.category': 'Catégorie',
  'about.founded': 'Création',
  'about.location': 'Lieu',
  'about.title': 'À propos',
  'about.website': 'Site web',
  'follow.failed': 'Impossible de charger les informations de suivi.',
  'page.actions': 'Ce que tu peux faire',
  'page.aria': 'Profil d’entreprise',
  'page.namedAria': 'Profil de l’entreprise {{name}}',
  'posts.empty': 'Aucune publication pour l’instant',
  'posts.more': 'Plus de publications',
  'posts.products': 'Produits de cette publication',
  'posts.title': 'Publications',
  'purchase.body':
    'Les liens des produits s’ouvrent dans ton navigateur, sur {{site}}. L’achat et le paiement se font sur le site du vendeur.',
  'purchase.title': 'Achat',
  'refusal.BUSINESS_PROFILE_UNAVAILABLE': 'Cette entreprise n’a plus de page publique.',
  'refusal.PRODUCT_SHARING_OFF': 'Cette entreprise ne permet pas de partager ses produits dans les communautés.',
  'sections.aria': 'Sections du profil',
  'sections.products': 'Produits',
  'sections.showcase': 'Vitrine',
  'showcase.choose': 'Choisir un ensemble',
  'showcase.chosen': 'Des produits choisis par l’entreprise',
  'showcase.points': 'Découvre les produits grâce aux points numérotés.',
  'showcase.setup': 'Ensemble {{number}}',
  'showcase.setups': 'Ensembles',
  'showcase.spotlight': 'À l’affiche',
  'verified.body': 'Corvela a vérifié l’identité de cette entreprise. Cela ne garantit pas la qualité de ses produits.',
  'verified.explanation':
    'La vérification porte sur l’identité de l’entreprise. Pour les produits et les conditions d’achat, regarde directement sur le site du vendeur.',
  'verified.how': 'Comment se passe la vérification ?',
  'verified.title': 'Entreprise vérifiée',
} satisfies Translation<typeof english>;

/*
 * Provides the Spanish wording of a company's public profile: its details, posts, showcase,
 * purchase notice and verification explanation. Double-brace tokens stay in the strings as
 * written, since nothing here fills them in. The English module is a type import used for the
 * compile-time check.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { business as english } from '../en/business.ts';

/**
 * Tokens must keep their exact spelling: with number 2, "Conjunto {{number}}" reads "Conjunto 2".
 * The page label has a variant with the name and one that reads properly without it. The verified
 * texts confirm identity and expressly not product quality, and the purchase text places payment
 * on the seller's site; a rewording has to keep both limits.
 */
export const business = {
  'about.category': 'Categoría',
  'about.founded': 'Fundación',
  'about.location': 'Ubicación',
  'about.title': 'Información',
  'about.website': 'Sitio web',
  'follow.failed': 'No se ha podido cargar quién sigue a esta empresa.',
  'page.actions': 'Lo que puedes hacer',
  'page.aria': 'Perfil de empresa',
  'page.namedAria': 'Perfil de la empresa {{name}}',
  'posts.empty': 'Todavía no hay publicaciones',
  'posts.more': 'Más publicaciones',
  'posts.products': 'Productos de esta publicación',
  'posts.title': 'Publicaciones',
  'purchase.body':
    'Los enlaces de los productos se abren en tu navegador, en {{site}}. La compra y el pago se hacen en el sitio web del vendedor.',
  'purchase.title': 'Compra',
  'refusal.BUSINESS_PROFILE_UNAVAILABLE': 'Esta empresa ya no tiene página pública.',
  'refusal.PRODUCT_SHARING_OFF': 'Esta empresa no permite compartir sus productos en comunidades.',
  'sections.aria': 'Secciones del perfil',
  'sections.products': 'Productos',
  'sections.showcase': 'Escaparate',
  'showcase.choose': 'Elige un conjunto',
  'showcase.chosen': 'Productos elegidos por el negocio',
  'showcase.points': 'Descubre los productos con los puntos numerados.',
  'showcase.setup': 'Conjunto {{number}}',
  'showcase.setups': 'Conjuntos',
  'showcase.spotlight': 'En primer plano',
  'verified.body': 'Corvela ha verificado la identidad de esta empresa. Eso no garantiza la calidad de sus productos.',
  'verified.explanation':
    'La verificación se refiere a la identidad de la empresa. Consulta los datos de los productos y las condiciones de compra en el sitio web del vendedor.',
  'verified.how': '¿Cómo funciona la verificación?',
  'verified.title': 'Empresa verificada',
} satisfies Translation<typeof english>;

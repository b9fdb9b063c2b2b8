import type { Translation } from '../../catalogues/catalogue.ts';
import type { business as english } from '../en/business.ts';

export const business = {
  'about.category': 'Categoria',
  'about.founded': 'Fundação',
  'about.location': 'Localização',
  'about.title': 'Sobre',
  'about.website': 'Site',
  'follow.failed': 'Não foi possível carregar quem segue esta empresa.',
  'page.actions': 'O que podes fazer',
  'page.aria': 'Perfil de empresa',
  'page.namedAria': 'Perfil da empresa {{name}}',
  'posts.empty': 'Ainda não há publicações',
  'posts.more': 'Mais publicações',
  'posts.products': 'Produtos desta publicação',
  'posts.title': 'Publicações',
  'purchase.body':
    'As ligações dos produtos abrem no teu navegador, em {{site}}. A compra e o pagamento são feitos no site do vendedor.',
  'purchase.title': 'Compras',
  'refusal.BUSINESS_PROFILE_UNAVAILABLE': 'Esta empresa já não tem página pública.',
  'refusal.PRODUCT_SHARING_OFF': 'Esta empresa não permite partilhar os seus produtos em comunidades.',
  'sections.aria': 'Secções do perfil',
  'sections.products': 'Produtos',
  'sections.showcase': 'Montra',
  'showcase.choose': 'Escolhe um conjunto',
  'showcase.chosen': 'Produtos escolhidos pelo negócio',
  'showcase.points': 'Descobre os produtos através dos pontos numerados.',
  'showcase.setup': 'Conjunto {{number}}',
  'showcase.setups': 'Conjuntos',
  'showcase.spotlight': 'Em destaque',
  'verified.body': 'A Corvela verificou a identidade desta empresa. Isso não garante a qualidade dos produtos.',
  'verified.explanation':
    'A verificação diz respeito à identidade da empresa. Confirma os dados dos produtos e as condições de compra no site do vendedor.',
  'verified.how': 'Como funciona a verificação?',
  'verified.title': 'Empresa verificada',
} satisfies Translation<typeof english>;

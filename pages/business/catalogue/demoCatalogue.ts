import type { Catalogue, CatalogueService } from './catalogueService.ts';

/** Nobody sells anything in the demo. */
const pottery: Catalogue = {
  business: {
    organizationId: 'demo-pottery',
    slug: 'kiln-and-clay',
    displayName: 'Kiln & Clay',
    verifiedBusiness: false,
    industry: 'Ceramics',
    headquartersCountry: 'PT',
    foundedYear: 2021,
    websiteUrl: null,
    bio: 'Cups for people who hold them with both hands.',
    description: 'Fired twice a month, in a kiln that is older than the potter.',
  },
  total: 0,
  categories: [],
  items: [],
  hasMore: false,
  pages: 1,
};

export const demoCatalogue: CatalogueService = {
  read: async ({ businessSlug }) => ({
    ok: true,
    data:
      businessSlug.toLowerCase() === pottery.business.slug ? { data: pottery, until: Number.POSITIVE_INFINITY } : null,
  }),
};

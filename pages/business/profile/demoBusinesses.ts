import type { BusinessRecord } from '../contract/businessRecord.ts';
import type { BusinessProfileService } from './businessProfileService.ts';

const pottery: BusinessRecord = {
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
};

export const demoBusinesses: BusinessProfileService = {
  read: async address => ({ ok: true, data: address.toLowerCase() === pottery.slug ? pottery : null }),
};

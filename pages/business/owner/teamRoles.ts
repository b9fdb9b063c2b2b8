/** What somebody does in the team of a business. */
export const teamRoles = [
  'organization_owner',
  'business_admin',
  'content_manager',
  'billing_admin',
  'campaign_manager',
  'brand_manager',
  'analyst',
  'support_contact',
] as const;

export type TeamRole = (typeof teamRoles)[number];

/** Who writes the products of a business. */
export const productEditors = ['organization_owner', 'business_admin', 'brand_manager', 'content_manager'] as const;
/** Who decides when everybody sees them. */
export const productPublishers = ['organization_owner', 'business_admin', 'brand_manager'] as const;

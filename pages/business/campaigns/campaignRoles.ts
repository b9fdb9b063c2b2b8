/** Who plans the campaigns of a business. */
export const campaignEditors = ['organization_owner', 'business_admin', 'campaign_manager'] as const;
/** Who sees how they go. */
export const campaignReaders = [...campaignEditors, 'analyst'] as const;

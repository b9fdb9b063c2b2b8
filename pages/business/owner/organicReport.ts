/** What is counted: people who went on to the seller, came to a product, shared it, or followed a link of the business. */
export const organicMetrics = ['clicks', 'visits', 'shares', 'referrals'] as const;
export type OrganicMetric = (typeof organicMetrics)[number];

/** Where they came from. */
export const organicSources = ['feed', 'community', 'profile'] as const;
export type OrganicSource = (typeof organicSources)[number];

export const organicDays = [7, 30, 90] as const;
export type OrganicDays = (typeof organicDays)[number];

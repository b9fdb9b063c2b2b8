export const monetization = {} as const;

export const firstLaunch = {} as const;

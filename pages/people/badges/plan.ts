const plans = ['PLUS', 'PRO', 'RODOZOD'] as const;

/** Of somebody's membership; the last one is honorary. */
export type Plan = (typeof plans)[number];

export const readPlan = (word: unknown): Plan | undefined => plans.find(plan => plan === word);

/** From here on, counted from the start of a break, everybody may skip an ad in a stream. */
export const inStreamSkipDelayMs = 5_000;

/** How often a broadcaster lets ads interrupt a stream. */
export const adFrequencies = ['OFF', 'MANUAL_ONLY', 'ONE_PER_HOUR', 'TWO_PER_HOUR'] as const;
export type AdFrequencyMode = (typeof adFrequencies)[number];

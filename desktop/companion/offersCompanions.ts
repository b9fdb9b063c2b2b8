const build = (import.meta as { env?: { VITE_COMPANION_MODE?: string } }).env;

/** A build for which they are switched off has no way in. */
export const offersCompanions = build?.VITE_COMPANION_MODE === 'true';

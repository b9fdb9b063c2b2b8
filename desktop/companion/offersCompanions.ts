const build = (import.meta as { env?: { VITE_COMPANION_MODE?: string } }).env;

/** Not all small windows have something to show yet. Only a build that asks for them has the ways in. */
export const offersCompanions = build?.VITE_COMPANION_MODE === 'true';

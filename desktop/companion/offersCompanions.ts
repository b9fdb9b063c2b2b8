const build = (import.meta as { env?: { VITE_COMPANION_MODE?: string } }).env;

/** The small windows have nothing to show yet. Only a build that asks for them has their shortcuts and their way in. */
export const offersCompanions = build?.VITE_COMPANION_MODE === 'true';

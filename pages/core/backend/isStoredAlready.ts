/**
 * Whether a new row was refused because it is there already. A browser that gets no answer sends the same request again,
 * up to seven times, and people press again as well. So whoever stores something new chooses its id and keeps that for
 * all attempts.
 */
export const isStoredAlready = (error: { readonly code?: string } | null): boolean => error?.code === '23505';

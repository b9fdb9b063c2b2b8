/** Puts what is known of one thing into a line. */
export const joinFacts = (...facts: readonly (string | null | false | undefined)[]): string =>
  facts.filter(Boolean).join(' · ');

/** Stands among the details of a failure, as the client hands on nothing else that is said beside its words. */
export const unheard = 'Nobody heard whether the change was made.';

/** Whether a failure leaves open if its change was made. `ask` says so by `isOpen`. */
export const isUnheard = (details: unknown): boolean => String(details).includes(unheard);

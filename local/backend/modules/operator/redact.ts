/** Addresses, and numbers long enough to call or to charge. */
const sensitive = /[^\s@<>]+@[^\s@<>]+\.[^\s@<>]+|\+?\d(?:[\s().-]?\d){7,}/g;

/** What somebody wrote, without what others could use against them. */
export const redact = (text: string): string => text.replace(sensitive, '•••');

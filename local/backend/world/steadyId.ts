import { createHash } from 'node:crypto';

/** The same id for the same words in every backend, so that a journey can go straight to a place. */
export function steadyId(words: string): string {
  const digits = createHash('sha256').update(words).digest('hex');
  return [
    digits.slice(0, 8),
    digits.slice(8, 12),
    `4${digits.slice(13, 16)}`,
    `8${digits.slice(17, 20)}`,
    digits.slice(20, 32),
  ].join('-');
}

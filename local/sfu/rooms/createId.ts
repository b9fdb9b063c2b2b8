import { randomHex } from '#core/values/hexDigits.ts';

/** Clients read from the first letters what an id belongs to. */
export const createId = (kind: 'PA' | 'RM' | 'TR'): string => `${kind}_${randomHex(6)}`;

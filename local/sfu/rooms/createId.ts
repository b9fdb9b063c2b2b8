import { randomBytes } from 'node:crypto';

/** Clients read from the first letters what an id belongs to. */
export const createId = (kind: 'PA' | 'RM' | 'TR'): string => `${kind}_${randomBytes(6).toString('hex')}`;

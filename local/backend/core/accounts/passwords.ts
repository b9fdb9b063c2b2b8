import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';
import { Refusal } from '../schema.ts';

/** Cheap on purpose: it guards demo accounts, and each test hashes a dozen of them before it begins. */
const cost = { N: 16 };
const shortest = 8;

export function hashPassword(password: string, salt = randomBytes(12).toString('hex')): string {
  return `${salt}:${scryptSync(password, salt, 32, cost).toString('hex')}`;
}

export function isPassword(password: string, hash: string): boolean {
  const salt = hash.slice(0, hash.indexOf(':'));
  return timingSafeEqual(Buffer.from(hashPassword(password, salt)), Buffer.from(hash));
}

/** A password that somebody wants to have from now on. */
export function readNewPassword(password: unknown): string {
  if (typeof password === 'string' && password.length >= shortest) return password;
  throw new Refusal(422, 'weak_password', `Password should be at least ${shortest} characters.`);
}

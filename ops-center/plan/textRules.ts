import type { Fault } from './checked.ts';
import { unassigned } from './vocabulary.ts';

/** Plans travel as files, so nothing may stand in them that opens a door: keys of providers, tokens, passwords. */
const secrets = [
  /(?:sb_secret_|sbp_|sk-proj-|[sp]k_live_)[\w-]{12,}/i,
  /[\w-]{20,}\.[\w-]{20,}\.[\w-]{15,}/,
  /(?:access_token|refresh_token|service_role_key|api_key|password|secret)\s*[:=]\s*["']?[^\s"'<>]{8,}/i,
];

// biome-ignore lint/suspicious/noControlCharactersInRegex: these are what it looks for
const unreadable = /[\u0000-\u0008\u000b\u000c\u000e-\u001f]/;

export const looksSecret = (text: string): boolean => secrets.some(secret => secret.test(text));

/** What is wrong with a text that has been trimmed. */
export function faultOfText(text: string, limit: number): Fault | undefined {
  if (text.length > limit) return 'textLength';
  if (looksSecret(text)) return 'secret';
  return unreadable.test(text) ? 'text' : undefined;
}

export const isId = (value: unknown): value is string =>
  typeof value === 'string' && /^[a-z\d][a-z\d._-]{0,79}$/i.test(value);

/** A new one for an entry that somebody writes here. */
export const createId = (kind: 'OPS' | 'OBS'): string => `${kind}-${crypto.randomUUID().slice(0, 8)}`;

/** Also those whom people wrote down by hand as nobody. */
export const isNobody = (owner: string): boolean =>
  ['', unassigned.toLocaleLowerCase('tr'), 'belirlenmedi', '-', '—'].includes(owner.toLocaleLowerCase('tr'));

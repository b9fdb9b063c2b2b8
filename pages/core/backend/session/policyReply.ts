import { isRecord } from '../../values/isRecord.ts';
import type { ServerSessionPolicy } from '../rememberedSessionStorage.ts';

const terminalCodes: readonly unknown[] = ['SESSION_EXPIRED', 'SESSION_REVOKED'];

/** What a reply says about the sign-in: over, to be kept by these rules, or nothing. */
export async function readPolicyReply(reply: Response): Promise<'terminal' | ServerSessionPolicy | null> {
  const body: unknown = await reply.json().catch(() => null);
  if (!isRecord(body)) return null;
  const { ok, code, message, remember, expiresAt } = body;
  const refused = reply.status === 401 || ok === false;
  if (refused && (terminalCodes.includes(code) || terminalCodes.includes(message))) return 'terminal';
  const expiry = typeof expiresAt === 'string' ? Date.parse(expiresAt) : Number.NaN;
  return reply.ok && ok === true && typeof remember === 'boolean' && !Number.isNaN(expiry)
    ? { remember, expiresAt: expiry }
    : null;
}

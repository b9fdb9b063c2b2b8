import { one_time_tokens } from '../accountTables.ts';
import type { Database } from '../database.ts';
import { currentTime, Refusal, type Row, time } from '../schema.ts';
import { randomHex } from '../secrets.ts';

type OneTimeToken = Row<typeof one_time_tokens>;

const lifetimeMs = 3_600_000;

export function issueToken(db: Database, what: Omit<OneTimeToken, 'token' | 'expires_at'>): string {
  const token = randomHex(28);
  const expires_at = time.parse(new Date(Date.now() + lifetimeMs));
  return db(one_time_tokens).insert({ ...what, token, expires_at }).token;
}

export function redeemToken(db: Database, token: unknown, purpose: unknown): OneTimeToken {
  const [redeemed] = db(one_time_tokens).delete({ token: String(token) });
  if (redeemed?.purpose === purpose && redeemed && redeemed.expires_at > currentTime()) return redeemed;
  throw new Refusal(403, 'otp_expired', 'Email link is invalid or has expired');
}

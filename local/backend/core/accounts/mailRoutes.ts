import { users } from '../accountTables.ts';
import type { BackendRequest, Reply } from '../http/exchange.ts';
import { currentTime, Refusal } from '../schema.ts';
import { normalizeEmail } from './accountDirectory.ts';
import type { AuthParts, AuthRoutes } from './authParts.ts';
import { redeemToken } from './oneTimeTokens.ts';
import { readNewPassword } from './passwords.ts';

/** Registration, and everything else that waits for a person to open a mail. */
export function mailRoutes({ db, accounts, sessions, mailbox, checkRegistration }: AuthParts): AuthRoutes {
  const sendTo = (email: unknown, purpose: 'signup' | 'recovery', { query }: BackendRequest): Reply => {
    const user = accounts.find({ email: String(email) });
    if (user && (purpose === 'recovery' || !user.email_confirmed_at)) {
      mailbox.send({ purpose, user_id: user.id, email: user.email, redirectTo: query.get('redirect_to') });
    }
    return { status: 200, body: {} };
  };

  return {
    'POST signup': (request, body) => {
      const email = normalizeEmail(String(body.email));
      const password = readNewPassword(body.password);
      if (!/^\S+@\S+\.\S+$/.test(email)) {
        throw new Refusal(400, 'email_address_invalid', `Email address "${email}" is invalid`);
      }
      const data = (body.data ?? {}) as Record<string, unknown>;
      const user = db.transaction(() => {
        const user_metadata = checkRegistration(email, data);
        return accounts.find({ email }) ?? accounts.create({ email, password, data: user_metadata }, false);
      });
      sendTo(email, 'signup', request);
      // Nobody learns here whether the address had an account before.
      const { id, created_at } = user.email_confirmed_at
        ? { id: crypto.randomUUID(), created_at: currentTime() }
        : user;
      return {
        status: 200,
        body: { id, aud: 'authenticated', email, created_at, user_metadata: {}, app_metadata: {} },
      };
    },

    'POST recover': (request, { email }) => sendTo(email, 'recovery', request),
    'POST resend': (request, { email }) => sendTo(email, 'signup', request),

    'POST verify': ({ headers }, { token_hash, type }) => {
      const { user_id, email } = redeemToken(db, token_hash, type);
      db(users).update({ id: user_id }, { email, email_confirmed_at: currentTime() });
      return { status: 200, body: sessions.start(user_id, headers['user-agent']) };
    },
  };
}

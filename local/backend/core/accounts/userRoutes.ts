import { identities, users } from '../accountTables.ts';
import type { BackendRequest, Reply } from '../http/exchange.ts';
import { Refusal } from '../schema.ts';
import { normalizeEmail } from './accountDirectory.ts';
import { type AuthParts, type AuthRoutes, signedIn } from './authParts.ts';
import { issueToken } from './oneTimeTokens.ts';
import { hashPassword, readNewPassword } from './passwords.ts';
import type { User } from './sessions.ts';

/** A person's own account, and the outside providers that may open it. */
export function userRoutes(parts: AuthParts): AuthRoutes {
  const { db, accounts, sessions, mailbox } = parts;

  /** In place of the provider's pages: whoever comes is the person named by `login_hint`, and agrees to everything. */
  const visitProvider = ({ query }: BackendRequest, known: User | undefined): Reply => {
    const provider = query.get('provider') ?? '';
    const email = query.get('login_hint') ?? `${provider}@example.test`;
    const user = known ?? accounts.find({ email }) ?? accounts.create({ email });
    accounts.addIdentity(user, provider);
    const code_challenge = query.get('code_challenge');
    const back = new URL(query.get('redirect_to') ?? 'zuvan://auth/callback');
    const code = issueToken(db, { purpose: 'provider', user_id: user.id, email: user.email, code_challenge });
    back.searchParams.set('code', code);
    if (query.has('skip_http_redirect')) return { status: 200, body: { url: back.href } };
    return { status: 302, headers: { location: back.href } };
  };

  return {
    'GET user': request => ({ status: 200, body: sessions.describeUser(signedIn(parts, request).user) }),

    'PUT user': (request, { email, password, data }) => {
      const { user, session } = signedIn(parts, request);
      if (password !== undefined) {
        if (user.authenticator_secret && session.level === 'aal1') {
          throw new Refusal(
            401,
            'insufficient_aal',
            'AAL2 session is required to update email or password when MFA is enabled.',
          );
        }
        if (accounts.isPassword(user.id, String(password))) {
          throw new Refusal(422, 'same_password', 'New password should be different from the old password.');
        }
        db(users).update({ id: user.id }, { password_hash: hashPassword(readNewPassword(password)) });
        sessions.end(({ id, user_id }) => user_id === user.id && id !== session.id);
      }
      if (data) db(users).update({ id: user.id }, { user_metadata: { ...user.user_metadata, ...data } });
      if (email !== undefined) {
        const redirectTo = request.query.get('redirect_to');
        mailbox.send({ purpose: 'email_change', user_id: user.id, email: normalizeEmail(String(email)), redirectTo });
      }
      return { status: 200, body: sessions.describeUser(db(users).get(user.id)!) };
    },

    'GET authorize': request => visitProvider(request, undefined),
    'GET user/identities/authorize': request => visitProvider(request, signedIn(parts, request).user),
    'DELETE user/identities/:id': request => {
      const user_id = signedIn(parts, request).user.id;
      if (db(identities).where({ user_id }).length < 2) {
        throw new Refusal(422, 'single_identity_not_deletable', 'User must have at least 1 identity after unlinking');
      }
      db(identities).delete({ id: request.path[2]!, user_id });
      return { status: 200, body: {} };
    },
  };
}

import { one_time_tokens, users } from '../accountTables.ts';
import { currentTime, Refusal } from '../schema.ts';
import { normalizeEmail } from './accountDirectory.ts';
import { type AuthParts, type AuthRoutes, signedIn } from './authParts.ts';
import { hashPassword, readNewPassword } from './passwords.ts';

/** A person's own account. */
export function userRoutes(parts: AuthParts): AuthRoutes {
  const { db, accounts, sessions, mailbox } = parts;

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
        // Whoever knew the old password may have had links sent, also to an address of their own.
        db(one_time_tokens).delete({ user_id: user.id });
      }
      if (data) db(users).update({ id: user.id }, { user_metadata: { ...user.user_metadata, ...data } });
      if (email !== undefined) {
        const redirectTo = request.query.get('redirect_to');
        mailbox.send({ purpose: 'email_change', user_id: user.id, email: normalizeEmail(String(email)), redirectTo });
      }
      const [changed] = db(users).update({ id: user.id }, { updated_at: currentTime() });
      return { status: 200, body: sessions.describeUser(changed!) };
    },
  };
}

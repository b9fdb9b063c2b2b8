import { identities, sessions, users } from '../accountTables.ts';
import type { Database } from '../database.ts';
import { publicKey } from '../http/exchange.ts';
import { type Caller, currentTime, fail, Refusal, type Row } from '../schema.ts';
import { randomWord } from '../secrets.ts';
import type { SignedTokens } from './signedTokens.ts';

export type User = Row<typeof users>;
export type Session = Row<typeof sessions>;

const tokenSeconds = 3600;
/** Two windows may refresh with the same token at once; both then get the same session. */
const refreshOverlapMs = 10_000;

const nobody: Caller = {
  uid: null,
  get me(): string {
    return fail('Authentication required.', '42501');
  },
  session: null,
  claims: {},
};

export class Sessions {
  readonly #db: Database;
  readonly #tokens: SignedTokens;
  readonly #issuer: string;

  constructor(db: Database, tokens: SignedTokens, issuer: string) {
    this.#db = db;
    this.#tokens = tokens;
    this.#issuer = issuer;
  }

  start(userId: string, userAgent = '') {
    this.#db(users).update({ id: userId }, { last_sign_in_at: currentTime() });
    const session = { user_id: userId, refresh_token: newToken(), user_agent: userAgent };
    return this.#describe(this.#db(sessions).insert(session));
  }

  refresh(token: string) {
    const session = this.#db(sessions).find({ refresh_token: token });
    if (session) return this.#renew(session, {});
    const earlier = this.#db(sessions).find({ previous_refresh_token: token });
    if (!earlier) throw new Refusal(400, 'refresh_token_not_found', 'Invalid Refresh Token: Refresh Token Not Found');
    if (Date.now() - Date.parse(earlier.refreshed_at) < refreshOverlapMs) return this.#describe(earlier);
    this.end({ id: earlier.id });
    throw new Refusal(400, 'refresh_token_already_used', 'Invalid Refresh Token: Already Used');
  }

  raiseToSecondLevel(session: Session) {
    return this.#renew(session, { level: 'aal2' });
  }

  end(which: Partial<Session> | ((session: Session) => boolean)): void {
    this.#db(sessions).delete(which);
  }

  /** Who holds the access token; a token outlives its session, so that has to be looked up each time. */
  callerOf(token: string | undefined): Caller {
    if (!token || token === publicKey) return nobody;
    const claims = this.#tokens.read(token);
    const uid = String(claims.sub);
    const session = this.#db(sessions).get(String(claims.session_id));
    if (!session) throw new Refusal(401, 'SESSION_REVOKED', 'SESSION_REVOKED');
    if (hasExpired(session)) throw new Refusal(401, 'SESSION_EXPIRED', 'SESSION_EXPIRED');
    return { uid, me: uid, session: session.id, claims };
  }

  describeUser(user: User) {
    const { id, email, created_at, updated_at, email_confirmed_at, last_sign_in_at } = user;
    const { user_metadata, app_metadata } = user;
    const factor = { id, factor_type: 'totp', status: 'verified', created_at, updated_at: created_at };
    return {
      id,
      aud: 'authenticated',
      role: 'authenticated',
      email,
      email_confirmed_at,
      last_sign_in_at,
      created_at,
      updated_at,
      user_metadata,
      app_metadata,
      identities: this.#db(identities)
        .where({ user_id: id })
        .map(identity => ({
          identity_id: identity.id,
          id: identity.email,
          user_id: id,
          provider: identity.provider,
          identity_data: { email: identity.email },
          created_at: identity.created_at,
          updated_at: identity.created_at,
        })),
      ...(user.authenticator_secret && { factors: [factor] }),
    };
  }

  #renew(session: Session, changes: Partial<Session>) {
    if (hasExpired(session)) throw new Refusal(400, 'session_expired', 'Session Expired');
    const [renewed] = this.#db(sessions).update(
      { id: session.id },
      {
        ...changes,
        refresh_token: newToken(),
        previous_refresh_token: session.refresh_token,
        refreshed_at: currentTime(),
      },
    );
    return this.#describe(renewed!);
  }

  #describe(session: Session) {
    const user = this.#db(users).need(session.user_id);
    const issuedAt = Math.floor(Date.now() / 1000);
    const expiresAt = issuedAt + tokenSeconds;
    const claims = {
      iss: this.#issuer,
      sub: user.id,
      aud: 'authenticated',
      role: 'authenticated',
      email: user.email,
      session_id: session.id,
      aal: session.level,
      iat: issuedAt,
      exp: expiresAt,
      // Two tokens of one second would else be the same text.
      jti: newToken(),
    };
    return {
      access_token: this.#tokens.sign(claims),
      token_type: 'bearer',
      expires_in: tokenSeconds,
      expires_at: expiresAt,
      refresh_token: session.refresh_token,
      user: this.describeUser(user),
    };
  }
}

function hasExpired({ expires_at }: Session): boolean {
  return expires_at !== null && expires_at <= currentTime();
}

function newToken(): string {
  return randomWord(12);
}

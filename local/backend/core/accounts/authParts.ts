import { sessions, users } from '../accountTables.ts';
import type { Database } from '../database.ts';
import { type BackendRequest, bearerToken, type Reply } from '../http/exchange.ts';
import { Refusal } from '../schema.ts';
import type { AccountDirectory } from './accountDirectory.ts';
import type { Mailbox } from './mailbox.ts';
import type { Session, Sessions, User } from './sessions.ts';

export interface AuthParts {
  db: Database;
  accounts: AccountDirectory;
  sessions: Sessions;
  mailbox: Mailbox;
  /** Refuses, or answers the new account's metadata. */
  checkRegistration(email: string, data: AuthBody): Record<string, unknown>;
}

export type AuthBody = Readonly<Record<string, unknown>>;
export type AuthRoutes = Record<string, (request: BackendRequest, body: AuthBody) => Reply>;

export function signedIn({ db, sessions: held }: AuthParts, request: BackendRequest): { user: User; session: Session } {
  try {
    const caller = held.callerOf(bearerToken(request));
    return { user: db(users).need(caller.me), session: db(sessions).need(caller.session!) };
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    // The client gives up its session on this code alone.
    const code = error.code.startsWith('SESSION_') ? 'session_not_found' : 'bad_jwt';
    throw new Refusal(403, code, error.message);
  }
}

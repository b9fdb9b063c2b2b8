import { identities, users } from '../accountTables.ts';
import type { Database } from '../database.ts';
import type { Account, Accounts, NewAccount, SignedIn } from '../module.ts';
import { currentTime, Refusal } from '../schema.ts';
import type { Mailbox } from './mailbox.ts';
import { hashPassword, isPassword } from './passwords.ts';
import type { Sessions, User } from './sessions.ts';

export class AccountDirectory implements Accounts {
  readonly #db: Database;
  readonly #sessions: Sessions;
  readonly #mailbox: Mailbox;
  readonly #welcome: (account: Account) => void;

  constructor(db: Database, sessions: Sessions, mailbox: Mailbox, welcome: (account: Account) => void) {
    this.#db = db;
    this.#sessions = sessions;
    this.#mailbox = mailbox;
    this.#welcome = welcome;
  }

  create(account: NewAccount, isConfirmed = true): User {
    const { id, email, password, authenticatorSecret, data = {} } = account;
    return this.#db.transaction(() => {
      const user = this.#db(users).insert({
        id,
        email: normalizeEmail(email),
        password_hash: password === undefined ? null : hashPassword(password),
        authenticator_secret: authenticatorSecret,
        user_metadata: data,
        email_confirmed_at: isConfirmed ? currentTime() : null,
      });
      if (password !== undefined) this.addIdentity(user, 'email', user.email);
      this.#welcome(user);
      return user;
    });
  }

  addIdentity({ id }: User, provider: string, email: string): void {
    this.#db(identities).upsert({ user_id: id, provider, email }, ['user_id', 'provider']);
  }

  find(by: { id: string } | { email: string }): User | undefined {
    return this.#db(users).find('email' in by ? { email: normalizeEmail(by.email) } : by);
  }

  isPassword(id: string, password: string): boolean {
    const hash = this.#db(users).get(id)?.password_hash;
    return typeof hash === 'string' && isPassword(password, hash);
  }

  signIn(email: string, password: string, userAgent?: string): SignedIn {
    const user = this.find({ email });
    if (!user || !this.isPassword(user.id, password)) {
      throw new Refusal(400, 'invalid_credentials', 'Invalid login credentials');
    }
    if (!user.email_confirmed_at) throw new Refusal(400, 'email_not_confirmed', 'Email not confirmed');
    return this.openSession(user.id, userAgent);
  }

  sendConfirmation(id: string): void {
    const { email } = this.#db(users).need(id);
    this.#mailbox.send({ purpose: 'signup', user_id: id, email, redirectTo: null });
  }

  sendLink(id: string, subject: string, link: string, body?: string): void {
    this.#mailbox.deliver(this.#db(users).need(id).email, subject, link, body);
  }

  openSession(id: string, userAgent?: string): SignedIn {
    return this.#sessions.start(id, userAgent);
  }
}

export function normalizeEmail(email: string): string {
  return email.trim().toLowerCase();
}

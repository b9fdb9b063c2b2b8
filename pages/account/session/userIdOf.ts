import type { Account } from './currentAccount.ts';

/** Who is signed in, if anybody is. */
export const userIdOf = (account: Account): string | undefined =>
  account.status === 'signedIn' ? account.session.user.id : undefined;

import type { ReadableStore } from '#core/state/store.ts';
import type { Account } from './currentAccount.ts';
import { userIdOf } from './userIdOf.ts';

/** Tells who is signed in, at once and whenever that is somebody else. Undefined is told of whoever has signed out. */
export function followUser(account: ReadableStore<Account>, onUser: (userId: string | undefined) => void): () => void {
  let last: string | undefined;
  const follow = () => {
    const userId = userIdOf(account.getSnapshot());
    if (userId === last) return;
    last = userId;
    onUser(userId);
  };
  follow();
  return account.subscribe(follow);
}

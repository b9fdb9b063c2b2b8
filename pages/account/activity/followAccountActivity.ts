import { type CurrentAccount, currentAccount } from '../session/currentAccount.ts';
import { userIdOf } from '../session/userIdOf.ts';
import { accountActivityService } from './accountActivityService.ts';

/** Writes down who signs in and out. Whoever was signed in already when the page began has not signed in. */
export function followAccountActivity(
  account: Pick<CurrentAccount, 'getSnapshot' | 'subscribe'> = currentAccount,
  { recordActivity }: Pick<typeof accountActivityService, 'recordActivity'> = accountActivityService,
): () => void {
  let last = account.getSnapshot();
  return account.subscribe(next => {
    const [before, now] = [last, next].map(userIdOf);
    if (before && before !== now) recordActivity({ type: 'logout', userId: before });
    if (now && now !== before && last.status !== 'restoring') recordActivity({ type: 'login_success', userId: now });
    last = next;
  });
}

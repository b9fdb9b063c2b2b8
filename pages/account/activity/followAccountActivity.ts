import { type Account, type CurrentAccount, currentAccount } from '../session/currentAccount.ts';
import { userIdOf } from '../session/userIdOf.ts';
import { accountActivityService } from './accountActivityService.ts';

/** Until the stored session could be checked. */
const isUnknown = (account: Account) =>
  account.status === 'restoring' || (account.status === 'signedOut' && account.reason === 'AUTH_NETWORK_ERROR');

const emailOf = (account: Account) => (account.status === 'signedIn' ? account.session.user.email : null);

/**
 * Writes down who signs in and out, and when their address becomes another. Whoever was signed in already when the page
 * began has not signed in.
 */
export function followAccountActivity(
  account: Pick<CurrentAccount, 'getSnapshot' | 'subscribe'> = currentAccount,
  { recordActivity }: Pick<typeof accountActivityService, 'recordActivity'> = accountActivityService,
): () => void {
  let last = account.getSnapshot();
  return account.subscribe(next => {
    const [before, now] = [last, next].map(userIdOf);
    if (before && before !== now) recordActivity({ type: 'logout', userId: before });
    if (now && now !== before && !isUnknown(last)) recordActivity({ type: 'login_success', userId: now });
    const [oldEmail, newEmail] = [last, next].map(emailOf);
    const isSame = now !== undefined && now === before;
    if (isSame && oldEmail && newEmail && oldEmail !== newEmail) {
      recordActivity({ type: 'email_changed_placeholder', userId: now });
    }
    last = next;
  });
}

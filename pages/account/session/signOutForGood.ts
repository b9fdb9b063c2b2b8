import { createPersonalStorage } from '#core/storage/personalStorage.ts';
import { systemText } from '#shell/notices/systemText.ts';
import type { AuthResult } from '../auth/authResult.ts';
import { currentAccount } from './currentAccount.ts';

const openStorage = () => {
  const account = currentAccount.getSnapshot();
  return account.status === 'signedIn' ? createPersonalStorage(account.session.user.id) : undefined;
};

/** What to ask before `signOutForGood`; nothing when nobody would lose anything. */
export const findSignOutQuestion = () =>
  openStorage()?.isEmpty() === false
    ? {
        title: systemText('system.logOutTitle'),
        body: systemText('system.logOutBody'),
        verb: systemText('system.logOut'),
        tone: 'danger' as const,
      }
    : undefined;

/** Takes along what the person has written on this device and nobody has got yet. */
export async function signOutForGood(): Promise<AuthResult> {
  const storage = openStorage();
  const result = await currentAccount.signOut();
  if (result.ok) storage?.clear();
  return result;
}

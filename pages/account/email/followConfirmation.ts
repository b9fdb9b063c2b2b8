import { currentAccount } from '../session/currentAccount.ts';

/** Calls whenever somebody may just have confirmed their address: in their mailbox, or by a link that opened here. */
export function followConfirmation(look: () => void): () => void {
  const leaveAccount = currentAccount.subscribe(look);
  window.addEventListener('focus', look);
  return () => {
    leaveAccount();
    window.removeEventListener('focus', look);
  };
}

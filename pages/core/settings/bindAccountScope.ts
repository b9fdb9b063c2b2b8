import { pageAccount } from '../backend/pageAccount.ts';
import { networkStatusService } from '../network/networkStatusService.ts';
import { settingsService } from './settingsService.ts';

let leaveNetwork = () => {};

/**
 * Gives the settings and all that this page writes their owner. The application calls it at every change of the
 * signed-in account, with the session's `authSessionKey`, and with null after a sign-out.
 */
export function bindAccountScope(subjectId: string | null, occurrenceKey: string | null): void {
  leaveNetwork();
  leaveNetwork = () => {};
  pageAccount.set(subjectId);
  settingsService.setAccountOwner(subjectId, occurrenceKey);
  if (!subjectId) return;
  // How it ends stands in the persistence status.
  void settingsService.hydrateAccountSettings();
  leaveNetwork = networkStatusService.subscribe(({ product }) => {
    const hasFailed = settingsService.getPersistenceStatus().account === 'failed';
    if (product === 'ONLINE' && hasFailed) void settingsService.hydrateAccountSettings();
  });
}

import { pageAccount } from '../backend/pageAccount.ts';
import { settingsService } from './settingsService.ts';

/**
 * Gives the settings and all that this page writes their owner. The application calls it at every change of the signed-in account, with
 * the session's `authSessionKey`, and with null after a sign-out.
 */
export function bindAccountScope(subjectId: string | null, occurrenceKey: string | null): void {
  pageAccount.set(subjectId);
  settingsService.setAccountOwner(subjectId, occurrenceKey);
  // How it ends stands in the persistence status.
  if (subjectId) void settingsService.hydrateAccountSettings();
}

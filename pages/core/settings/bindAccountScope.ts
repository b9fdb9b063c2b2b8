import { setPrivacyScopeOwner } from './privacySettingsScope.ts';
import { settingsService } from './settingsService.ts';

/**
 * Gives settings and private data their owner. The application calls it at every change of the signed-in account, with
 * the session's `authSessionKey`, and with null after a sign-out.
 */
export function bindAccountScope(subjectId: string | null, occurrenceKey: string | null): void {
  setPrivacyScopeOwner(subjectId, occurrenceKey);
  settingsService.setAccountOwner(subjectId, occurrenceKey);
  // How it ends stands in the persistence status.
  if (subjectId) void settingsService.hydrateAccountSettings();
}

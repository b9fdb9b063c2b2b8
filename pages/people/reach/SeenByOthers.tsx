/*
 * Offers two switches whose values live in different places: the online status in the profile
 * privacy service, the read receipts with the parent, which passes them in and takes them back
 * through onChange. Both wait for the server before anything else happens. After a refusal neither
 * the running presence session nor the parent hears of the change.
 */
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { presenceSessionService } from '../presence/presenceSessionService.ts';
import { type ReadReceipts, readReceiptSharing } from '../privacy/accountPrivacyService.ts';
import { profilePrivacyService } from '../privacy/profilePrivacyService.ts';
import { useReport } from './useReport.ts';

interface SeenByOthersProps {
  receipts: ReadReceipts;
  /**
   * Called only after a write was taken, with what holds now. The switch is drawn from receipts,
   * so it stays where it was until the parent passes the new value down.
   */
  onChange(receipts: ReadReceipts): void;
}

/** Whether others learn that the person is here, and what they have read. */
export function SeenByOthers({ receipts, onChange }: SeenByOthersProps) {
  const { t } = useSettingsTranslation();
  const { use } = useShell();
  const profilePrivacy = use(profilePrivacyService);
  const { showOnlineStatus } = useStoreValue(profilePrivacy);
  const report = useReport();

  async function shareStatus(isShared: boolean) {
    const change = profilePrivacy.updateOwn({ showOnlineStatus: isShared });
    // The session is set from the settings that came back and not from isShared, so it can't run
    // ahead of what was saved. After a refusal taken is undefined and the session goes on as
    // before.
    const taken = await report(change, 'toast.profilePrivacyUpdated');
    // Whoever is online now comes or goes at once, and not with their next start.
    if (taken) use(presenceSessionService).setSharingEnabled(taken.showOnlineStatus);
  }

  async function shareReceipts(isShared: boolean) {
    const holds = await report(use(readReceiptSharing).write(isShared), 'toast.privacySaved');
    if (holds !== undefined) onChange(holds);
  }

  return (
    <>
      <Switch
        label={t('privacy.onlineStatus.label')}
        hint={t('privacy.onlineStatus.hint')}
        checked={showOnlineStatus}
        onChange={isShared => void shareStatus(isShared)}
      />
      <Switch
        label={t('privacy.readReceipts.label')}
        hint={t(receipts.isOnlyHere ? 'privacy.readReceipts.hintHere' : 'privacy.readReceipts.hint')}
        checked={receipts.areShared}
        onChange={isShared => void shareReceipts(isShared)}
      />
    </>
  );
}

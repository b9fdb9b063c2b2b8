import { legalAcceptanceService } from '#account/legal/legalAcceptanceService.ts';
import { legalConfig } from '#core/config/legalConfig.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { failure } from '#core/values/serviceResult.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';

type Status = Awaited<ReturnType<typeof legalAcceptanceService.getStatus>>;

const unknown = failure('ACCEPTANCE_UNAVAILABLE', 'Nobody could say which terms the person has accepted.');

/** Whether the person's agreement to today's terms stands on record, and since when. */
export function AcceptanceRow() {
  const { t } = useSettingsTranslation();
  const { userId } = useShell();
  const acceptance = useLoaded(userId, async () => {
    const status = await legalAcceptanceService.getStatus(userId);
    return status.availability === 'available' ? { ok: true, data: status } : unknown;
  });
  const isWaiting = acceptance.state === 'waiting';
  const hasFailed = 'error' in acceptance;

  function describe({ acceptedAt, acceptedTermsVersion, acceptedPrivacyVersion }: Status): string {
    if (!acceptedAt) return t('legal.packageAcceptance', { version: legalConfig.currentVersion });
    return t('legal.recordedAcceptance', {
      when: dateTimeService.formatFullTimestamp(acceptedAt),
      source: '',
      terms: acceptedTermsVersion ?? '—',
      privacy: acceptedPrivacyVersion ?? '—',
    });
  }

  const isThere = acceptance.state === 'there' && !hasFailed;
  function findHeadline() {
    if (isWaiting) return 'legal.checkingAcceptance';
    if (!isThere) return 'legal.acceptanceUnavailable';
    return acceptance.data.accepted ? 'legal.currentAccepted' : 'legal.reacceptRequired';
  }
  return (
    <div aria-live="polite">
      <SettingRow
        label={t(findHeadline())}
        hint={isThere ? describe(acceptance.data) : hasFailed ? t('legal.loadFailed') : t('legal.versionHelp')}
        control={
          <Button busy={isWaiting} onClick={acceptance.reload}>
            {t('legal.refreshAcceptance')}
          </Button>
        }
      />
    </div>
  );
}

import { useState } from 'react';
import { maintenanceStatusService } from '#core/flags/maintenanceStatusService.ts';
import { statusPageService } from '#core/flags/statusPageService.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';

/** Whether the trouble is with the services and not with this device. */
export function SystemStatusSection() {
  const { t } = useSettingsTranslation();
  const { status, detail, message, checkedAt } = useStoreValue(maintenanceStatusService);
  const [isBusy, setBusy] = useState(false);

  async function refreshSystemStatus() {
    setBusy(true);
    await maintenanceStatusService.refresh();
    setBusy(false);
  }
  async function openSystemStatus() {
    void refreshSystemStatus();
    const { ok } = await statusPageService.openStatusPage();
    if (ok) pushToast(t('toast.systemStatusOpened', { domain: statusPageService.getDisplayDomain() }), 'success');
    else pushToast(t('toast.systemStatusFallback'), 'info');
  }

  const checked = checkedAt && t('update.lastChecked', { when: dateTimeService.formatFullTimestamp(checkedAt) });
  const told = !detail ? message : detail === 'statusOnly' ? checked : t(`advanced.status.${detail}`);
  return (
    <section>
      <h3>{t('advanced.status.title')}</h3>
      <SettingRow
        label={t(`advanced.status.${status}`)}
        hint={told}
        control={
          <Button busy={isBusy} onClick={() => void refreshSystemStatus()}>
            {t('common.refresh')}
          </Button>
        }
      />
      {statusPageService.isConfigured() && (
        <SettingRow
          label={statusPageService.getDisplayDomain()}
          hint={t('advanced.statusPage.hint')}
          control={
            <Button icon="externalLink" onClick={() => void openSystemStatus()}>
              {t('applications.open')}
            </Button>
          }
        />
      )}
    </section>
  );
}

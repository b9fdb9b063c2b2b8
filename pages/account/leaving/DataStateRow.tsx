import { useEffect } from 'react';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { accountDeletionService } from './accountDeletionService.ts';

/** Leads from the section about privacy to where people take their data with them, or end their account. */
export function DataStateRow() {
  const { t } = useSettingsTranslation();
  const { overlays, use } = useShell();
  const service = use(accountDeletionService);
  const known = useStoreValue(service);
  useEffect(() => void service.refreshStatus(), [service]);
  const isLeaving = known?.status === 'pending_deletion' && known.scheduledFor;
  return (
    <section id="privacy-data">
      <h3>{t('privacy.data.title')}</h3>
      <p>{t('privacy.retention.body2')}</p>
      <SettingRow
        label={`${t('export.label')} · ${t('privacy.accountDeletion')}`}
        hint={isLeaving && t('deletion.date', { date: dateTimeService.formatEventDay(isLeaving) })}
        control={<Button onClick={() => overlays.openSettings('Account')}>{t('nav.section.account')}</Button>}
      />
    </section>
  );
}

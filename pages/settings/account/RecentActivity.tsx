import { accountActivityService } from '#account/activity/accountActivityService.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';

const mostShown = 5;

/** What happened to the account on this device: somebody else at it would show here. */
export function RecentActivity() {
  const { t } = useSettingsTranslation();
  const { userId } = useShell();
  const records = accountActivityService
    .listRecent(50)
    .filter(record => record.userId === userId)
    .slice(0, mostShown);
  if (!records.length) return null;
  return (
    <section id="settings-account-activity">
      <h3>{t('activity.title')}</h3>
      <p>{t('activity.hint')}</p>
      {records.map(({ id, type, timestamp }) => (
        <SettingRow key={id} label={t(`activity.${type}`)} control={dateTimeService.formatCompactDateTime(timestamp)} />
      ))}
    </section>
  );
}

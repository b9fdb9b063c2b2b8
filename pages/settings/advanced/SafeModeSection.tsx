import { appConfiguration } from '#core/config/appConfiguration.ts';
import { desktopRuntimeInfo } from '#core/platform/desktopRuntimeInfo.ts';
import { safeModeService } from '#core/recovery/safeModeService.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { Button } from '#ui/controls/Button.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';

/** In what the application runs, and the way into a start with the essentials only. */
export function SafeModeSection() {
  const { t } = useSettingsTranslation();
  const shell = useShell();
  const { active, reason } = safeModeService.getStartupState();
  const { runtimeLabel, platform, platformLabel } = desktopRuntimeInfo.getInfo();

  async function restartInSafeMode() {
    const verb = t('advanced.safeMode.restart');
    if (!(await askToConfirm(shell, { title: verb, body: t('confirm.safeModeRestart'), verb }))) return;
    safeModeService.enableSafeMode('manual_flag');
    // The way back out is here.
    settingsService.requestInitialSection('Advanced');
    location.reload();
  }
  return (
    <section id="advanced-runtime">
      <SettingRow
        label={`Corvela ${appConfiguration.version}`}
        hint={t('advanced.card.platformLine', {
          runtime: runtimeLabel,
          platform: platform === 'unknown' ? t('advanced.card.platformUnknown') : platformLabel,
        })}
        control={null}
      />
      <SettingRow
        label={t('advanced.safeMode.title')}
        hint={reason ? t(`advanced.safeMode.reason.${reason}`) : t('advanced.safeMode.hint')}
        control={
          active ? (
            <Button onClick={safeModeService.restartNormally}>{t('advanced.safeMode.leave')}</Button>
          ) : (
            <Button onClick={() => void restartInSafeMode()}>{t('advanced.safeMode.restart')}</Button>
          )
        }
      />
    </section>
  );
}

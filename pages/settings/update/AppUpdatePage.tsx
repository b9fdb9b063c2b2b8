import { appConfiguration } from '#core/config/appConfiguration.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { updaterService } from '#core/update/updaterService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { openOutside } from '#shell/links/openOutside.ts';
import { UpdateProgress } from '#shell/update/UpdateProgress.tsx';
import { useUpdateStep } from '#shell/update/useUpdateStep.ts';
import { Button } from '#ui/controls/Button.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';

const failures: readonly string[] = ['error', 'download_failed', 'install_failed'];

/** Which version runs, and the one next step towards a newer one. */
export function AppUpdatePage() {
  const { t } = useSettingsTranslation();
  const { overlays } = useShell();
  const { state, news, step } = useUpdateStep();
  const { status, enabled, version, progress, checkedAt } = state;
  const { build, releaseChannel } = appConfiguration;
  const openChangelog = () => void openOutside(`${appConfiguration.appOrigin}/changelog`);

  const isBusy = status === 'checking' || status === 'downloading';
  const checked = checkedAt && t('update.lastChecked', { when: dateTimeService.formatFullTimestamp(checkedAt) });

  return (
    <>
      <section id="settings-startup-updates" aria-label={t('update.statusCardAria')}>
        <div role={failures.includes(status) ? 'alert' : 'status'}>
          <SettingRow
            label={news}
            hint={checked || (enabled ? t('update.nativeBridgeHint') : undefined)}
            control={
              <>
                {status !== 'unsupported' && (
                  <Button busy={isBusy} onClick={() => void updaterService.checkForUpdates()}>
                    {t(status === 'checking' ? 'update.checking' : 'update.checkForUpdates')}
                  </Button>
                )}
                {step && (
                  <Button kind="primary" onClick={step.take}>
                    {step.label}
                  </Button>
                )}
              </>
            }
          />
        </div>
        <UpdateProgress percent={progress} />
      </section>
      <section aria-label={t('update.channelSummaryAria')}>
        <KeyValue
          rows={[
            {
              label: t('update.currentVersion'),
              value: [appConfiguration.version, build.commitShort, build.date].filter(Boolean).join(' · '),
            },
            ...(version ? [{ label: t('update.state.available'), value: version }] : []),
            { label: t('update.channel'), value: releaseChannel },
            { label: t('update.nativeUpdater'), value: t(enabled ? 'update.autoUpdateEnabled' : 'update.previewOnly') },
          ]}
        />
      </section>
      <section>
        <h3>{t('update.releaseNotesTitle')}</h3>
        <SettingRow
          label={t('update.changelog')}
          hint={t('update.changelogHint')}
          control={
            <Button icon="externalLink" onClick={openChangelog}>
              {t('update.openChangelog')}
            </Button>
          }
        />
        <SettingRow
          label={t('update.aboutBuild')}
          control={<Button onClick={() => overlays.openSettings('Advanced')}>{t('nav.section.advanced')}</Button>}
        />
      </section>
    </>
  );
}

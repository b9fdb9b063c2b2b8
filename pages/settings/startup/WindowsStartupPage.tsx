import { bridge } from '#core/bridge/bridge.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useDesktopBehavior } from '#shell/device/useDesktopBehavior.ts';
import { Switch } from '#ui/choices/Switch.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';

const destinations = [
  ['last', 'desktop.destinationLast'],
  ['feed', 'desktop.destinationFeed'],
  ['messages', 'desktop.destinationMessages'],
  ['communities', 'desktop.destinationCommunities'],
] as const;

/** Each switch shows what the host has taken: a refused change leaves it as it was. */
export function WindowsStartupPage() {
  const { t } = useSettingsTranslation();
  const { t: tSetup } = useTranslation('firstLaunch');
  const { behavior, isBusy, launch, behave } = useDesktopBehavior();
  const bounds = useLoaded('bounds', readBounds);
  const canStart = behavior.startupCapability === 'supported';
  const refuse = () => void pushToast(t('error.ipcUnavailable'), 'error');
  const change = async (wanted: Parameters<typeof behave>[0]) => (await behave(wanted)) || refuse();

  async function changeLaunch(isOn: boolean) {
    if (await launch(isOn)) pushToast(t('windows.startupUpdated'), 'success');
    else pushToast(t('error.startupPackagedOnly'), 'error');
  }

  async function rememberBounds(rememberWindowBounds: boolean) {
    const answer = await bridge()
      ?.settings?.set({ rememberWindowBounds })
      .catch(() => undefined);
    if (answer?.ok) bounds.reload();
    else refuse();
  }

  return (
    <section id="settings-windows-startup">
      <Switch
        label={t('windows.launchOnStartup')}
        hint={t(canStart ? 'windows.launchHintSignIn' : 'windows.launchHintPackaged')}
        disabled={isBusy || !canStart}
        checked={canStart && behavior.launchAtStartup}
        onChange={isOn => void changeLaunch(isOn)}
      />
      <Switch
        label={t('windows.closeToTray')}
        hint={t('windows.closeToTrayHint')}
        disabled={!behavior.trayAvailable}
        checked={behavior.closeBehavior === 'tray'}
        onChange={isOn => void change({ closeBehavior: isOn ? 'tray' : 'quit' })}
      />
      <Switch
        label={t('windows.rememberBounds')}
        hint={t('windows.rememberBoundsHint')}
        disabled={!bridge()?.settings}
        checked={bounds.state !== 'there' || bounds.data}
        onChange={isOn => void rememberBounds(isOn)}
      />
      <Switch
        label={t('windows.startMinimized')}
        hint={t('windows.startMinimizedHint')}
        disabled={!behavior.trayAvailable || !canStart}
        checked={behavior.startupVisibility === 'tray'}
        onChange={isOn => void change({ startupVisibility: isOn ? 'tray' : 'normal' })}
      />
      <SettingRow
        label={tSetup('desktop.destinationLegend')}
        hint={tSetup('desktop.destinationDescription')}
        control={
          <Select
            aria-label={tSetup('desktop.destinationLegend')}
            disabled={!behavior.isKnown}
            value={behavior.startupDestination}
            options={destinations.map(([value, key]) => ({ value, label: tSetup(key) }))}
            onChange={startupDestination => void change({ startupDestination })}
          />
        }
      />
    </section>
  );
}

async function readBounds(): Promise<ServiceResult<boolean>> {
  const answer = await bridge()
    ?.settings?.get()
    .catch(() => undefined);
  return { ok: true, data: !answer?.ok || answer.settings.rememberWindowBounds !== false };
}

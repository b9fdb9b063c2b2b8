import { useEffect, useState } from 'react';
import { bridge } from '#core/bridge/bridge.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { type DesktopBehaviorState, desktopBehaviorService } from '#shell/device/desktopBehaviorService.ts';
import { Switch } from '#ui/choices/Switch.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';

type Behavior = Partial<Pick<DesktopBehaviorState, 'closeBehavior' | 'startupVisibility'>>;

/** Each switch shows what the host has taken: a refused change leaves it as it was. */
export function WindowsStartupPage() {
  const { t } = useSettingsTranslation();
  const state = useStoreValue(desktopBehaviorService);
  const [isBusy, setBusy] = useState(false);
  const bounds = useLoaded('bounds', readBounds);
  const canStart = state.startupCapability === 'supported';
  const refuse = () => void pushToast(t('error.ipcUnavailable'), 'error');

  useEffect(() => void desktopBehaviorService.refresh(), []);

  async function launch(isOn: boolean) {
    setBusy(true);
    const { launchAtStartup, startupCapability } = await desktopBehaviorService.setLaunchAtStartup(isOn);
    setBusy(false);
    if (startupCapability === 'supported' && launchAtStartup === isOn)
      pushToast(t('windows.startupUpdated'), 'success');
    else pushToast(t('error.startupPackagedOnly'), 'error');
  }

  async function behave(wanted: Behavior) {
    const taken = await desktopBehaviorService.updatePreferences(wanted);
    const isTaken = Object.entries(wanted).every(([name, value]) => taken[name as keyof Behavior] === value);
    if (!isTaken) refuse();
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
        checked={canStart && state.launchAtStartup}
        onChange={isOn => void launch(isOn)}
      />
      <Switch
        label={t('windows.closeToTray')}
        hint={t('windows.closeToTrayHint')}
        disabled={!state.trayAvailable}
        checked={state.closeBehavior === 'tray'}
        onChange={isOn => void behave({ closeBehavior: isOn ? 'tray' : 'quit' })}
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
        disabled={!state.trayAvailable || !canStart}
        checked={state.startupVisibility === 'tray'}
        onChange={isOn => void behave({ startupVisibility: isOn ? 'tray' : 'normal' })}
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

import { useEffect, useState } from 'react';
import type { NotificationSettings } from '#core/settings/settingsDocument.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import {
  type NativeNotificationStatus,
  nativeNotificationService,
} from '#notifications/toasts/nativeNotificationService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';

interface ThisComputerProps {
  settings: NotificationSettings;
  onChange: (changes: Partial<Pick<NotificationSettings, 'nativeDesktopEnabled' | 'soundEnabled'>>) => void;
}

/** What the system of this device does with notifications, and a way to try it. */
export function ThisComputer({ settings, onChange }: ThisComputerProps) {
  const { t } = useSettingsTranslation();
  const { t: tSetup } = useTranslation('firstLaunch');
  const notifications = useShell().use(nativeNotificationService);
  const [status, setStatus] = useState<NativeNotificationStatus>(notifications.getStatus);

  useEffect(() => {
    let isShown = true;
    void notifications.refreshStatus().then(next => isShown && setStatus(next));
    return () => {
      isShown = false;
    };
  }, [notifications]);

  async function test() {
    const { ok } = await notifications.showTestNotification(
      tSetup('notifications.testTitle'),
      tSetup('notifications.testBody'),
    );
    setStatus(await notifications.refreshStatus());
    pushToast(t(ok ? 'toast.testNotificationSent' : 'toast.notificationUnavailable'), ok ? 'success' : 'error');
  }
  async function ask() {
    const { ok } = await notifications.requestPermission();
    setStatus(await notifications.refreshStatus());
    const key = ok ? 'toast.notificationPermissionEnabled' : 'toast.notificationPermissionUnavailable';
    pushToast(t(key), ok ? 'success' : 'error');
  }

  const isOff = !settings.enabled;
  const state = status.supported ? 'notifications.runtime.available' : 'notifications.runtime.unavailable';
  const stateText = status.requiresPermission ? tSetup('notifications.statusPermissionRequired') : t(state);
  return (
    <section aria-label={t('notifications.runtime.aria')}>
      <h3>{t('notifications.deviceGroup')}</h3>
      <Switch
        label={t('notifications.nativeDesktop')}
        hint={t('notifications.nativeHint')}
        disabled={isOff}
        checked={settings.nativeDesktopEnabled}
        onChange={nativeDesktopEnabled => onChange({ nativeDesktopEnabled })}
      />
      <Switch
        label={t('notifications.sound')}
        hint={t('notifications.soundHint')}
        disabled={isOff}
        checked={settings.soundEnabled}
        onChange={soundEnabled => onChange({ soundEnabled })}
      />
      <SettingRow
        label={stateText}
        hint={t(
          status.capability === 'browser-blocked'
            ? 'notifications.permissionDenied'
            : 'notifications.runtime.systemControlledHint',
        )}
        control={
          status.requiresPermission ? (
            <Button onClick={() => void ask()}>{tSetup('notifications.enablePermission')}</Button>
          ) : (
            <Button disabled={isOff || !settings.nativeDesktopEnabled} onClick={() => void test()}>
              {t('notifications.sendTest')}
            </Button>
          )
        }
      />
    </section>
  );
}

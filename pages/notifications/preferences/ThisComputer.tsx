import { useLoaded } from '#core/loading/useLoaded.ts';
import type { NotificationSettings } from '#core/settings/settingsDocument.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Switch } from '#ui/choices/Switch.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import type { NativeNotifications } from '../toasts/nativeNotificationService.ts';

interface ThisComputerProps {
  settings: NotificationSettings;
  notifications: NativeNotifications;
  onChange: (changes: Partial<Pick<NotificationSettings, 'nativeDesktopEnabled' | 'soundEnabled'>>) => void;
}

/** What the system of this device does with notifications, and a way to try it. */
export function ThisComputer({ settings, notifications, onChange }: ThisComputerProps) {
  const { t } = useSettingsTranslation();
  const { t: tSetup } = useTranslation('firstLaunch');
  const found = useLoaded('status', async () => ({ ok: true, data: await notifications.refreshStatus() }));
  const status = found.state === 'there' ? found.data : notifications.getStatus();

  async function sendTestNotification() {
    const { ok } = await notifications.showTestNotification(
      tSetup('notifications.testTitle'),
      tSetup('notifications.testBody'),
    );
    found.reload();
    pushToast(t(ok ? 'toast.testNotificationSent' : 'toast.notificationUnavailable'), ok ? 'success' : 'error');
  }
  async function requestNotificationPermission() {
    const { ok } = await notifications.requestPermission();
    found.reload();
    const key = ok ? 'toast.notificationPermissionEnabled' : 'toast.notificationPermissionUnavailable';
    pushToast(t(key), ok ? 'success' : 'error');
  }

  const isOff = !settings.enabled;
  const state = status.supported ? 'notifications.runtime.available' : 'notifications.runtime.unavailable';
  const stateText = status.requiresPermission ? tSetup('notifications.statusPermissionRequired') : t(state);
  return (
    <section id="notifications-runtime" aria-label={t('notifications.runtime.aria')}>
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
            <Button onClick={() => void requestNotificationPermission()}>
              {tSetup('notifications.enablePermission')}
            </Button>
          ) : (
            <Button disabled={isOff || !settings.nativeDesktopEnabled} onClick={() => void sendTestNotification()}>
              {t('notifications.sendTest')}
            </Button>
          )
        }
      />
    </section>
  );
}

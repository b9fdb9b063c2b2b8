import type { NotificationSettings } from '#core/settings/settingsDocument.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Switch } from '#ui/choices/Switch.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { deliveryTexts } from './deliveryTexts.ts';
import type { useDelivery } from './useDelivery.ts';

interface DesktopDeliveryProps {
  delivery: ReturnType<typeof useDelivery>;
  settings: NotificationSettings;
  onChange(changes: Partial<Pick<NotificationSettings, 'enabled' | 'nativeDesktopEnabled'>>): void;
}

/** Whether the system shows notifications, and a way to see one. */
export function DesktopDelivery({ delivery, settings, onChange }: DesktopDeliveryProps) {
  const { t } = useTranslation('firstLaunch');
  const { t: tSettings } = useSettingsTranslation();
  const { status, doing, ask, test } = delivery;
  const { capability, supported, requiresPermission, nativeBridgeAvailable } = status;
  const isReady = capability === 'native-available' || capability === 'browser-granted';
  const canTest = isReady && settings.enabled && settings.nativeDesktopEnabled;
  return (
    <section className="account-setup-switches">
      <GroupHeading
        action={
          <span role="status">
            <Tag tone={isReady ? 'success' : supported ? 'neutral' : 'danger'} size="m">
              {t(deliveryTexts[capability])}
            </Tag>
          </span>
        }
      >
        {t('notifications.desktopTitle')}
      </GroupHeading>
      <Switch
        label={tSettings('notifications.enableAll')}
        hint={tSettings('notifications.masterHint')}
        disabled={doing !== undefined}
        checked={settings.enabled}
        onChange={enabled => onChange({ enabled })}
      />
      <Switch
        label={tSettings('notifications.nativeDesktop')}
        hint={tSettings('notifications.nativeHint')}
        disabled={!supported || !settings.enabled || doing !== undefined}
        checked={settings.nativeDesktopEnabled}
        onChange={nativeDesktopEnabled => onChange({ nativeDesktopEnabled })}
      />
      <SettingRow
        label={t(nativeBridgeAvailable ? 'notifications.systemControlledHint' : 'notifications.browserFallbackHint')}
        control={
          requiresPermission ? (
            <Button busy={doing === 'permission'} disabled={doing !== undefined} onClick={ask}>
              {t(doing === 'permission' ? 'audioVideo.requesting' : 'notifications.enablePermission')}
            </Button>
          ) : (
            <Button busy={doing === 'test'} disabled={!canTest || doing !== undefined} onClick={test}>
              {doing === 'test' ? t('notifications.sendingTest') : tSettings('notifications.sendTest')}
            </Button>
          )
        }
      />
    </section>
  );
}

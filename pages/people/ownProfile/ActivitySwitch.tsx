import { desktopRuntimeInfo } from '#core/platform/desktopRuntimeInfo.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { activityStatusService } from '#shell/device/activityStatusService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Switch } from '#ui/choices/Switch.tsx';

/** Only Windows tells what people play and hear. */
export function ActivitySwitch() {
  const { t } = useSettingsTranslation();
  const activity = useShell().use(activityStatusService);
  const isOn = useStoreValue(activity.enabled);
  if (!activity.isAvailable() || desktopRuntimeInfo.getInfo().platform !== 'windows') return null;
  return (
    <Switch
      label={t('profile.autoActivity')}
      hint={t('profile.autoActivityHint')}
      checked={isOn}
      onChange={activity.setEnabled}
    />
  );
}

import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Select } from '#ui/fields/Select.tsx';
import type { IconName } from '#ui/icons/drawings.ts';

interface DeviceSelectProps {
  label: string;
  icon?: IconName;
  devices: readonly { readonly deviceId: string; readonly label: string; readonly labelIsFallback: boolean }[];
  chosenId: string;
  /** Stands for a machine without such a device. */
  none?: string | undefined;
  disabled?: boolean;
  onChoose: (deviceId: string) => void;
}

/** Devices have no names before somebody lets the application use them: until then there is only the system's choice. */
export function DeviceSelect({ label, icon, devices, chosenId, none, disabled = false, onChoose }: DeviceSelectProps) {
  const { t } = useTranslation('firstLaunch');
  const isNamed = devices.some(({ labelIsFallback }) => !labelIsFallback);
  const instead = (devices.length === 0 && none) || t('audioVideo.systemDefault');
  const options = isNamed
    ? devices.map(({ deviceId, label }) => ({ value: deviceId, label, icon }))
    : [{ value: 'default', label: instead, icon }];
  const chosen = options.find(({ value }) => value === chosenId) ?? options[0];
  return (
    <Select
      aria-label={label}
      disabled={!isNamed || disabled}
      value={chosen?.value ?? null}
      options={options}
      onChange={onChoose}
    />
  );
}

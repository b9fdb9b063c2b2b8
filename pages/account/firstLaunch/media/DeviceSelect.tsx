/*
 * Offers a list of devices as a Select and reports the chosen id to its parent, which keeps the
 * choice.
 */
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Select } from '#ui/fields/Select.tsx';
import type { IconName } from '#ui/icons/drawings.ts';

interface Device {
  readonly deviceId: string;
  readonly label: string;
  readonly labelIsFallback: boolean;
}

interface DeviceSelectProps {
  label: string;
  icon: IconName;
  devices: readonly Device[];
  chosenId: string;
  disabled?: boolean;
  onChoose: (deviceId: string) => void;
}

/** Devices have no names before somebody lets the application use them: until then there is only the system's choice. */
export function DeviceSelect({ label, icon, devices, chosenId, disabled = false, onChoose }: DeviceSelectProps) {
  const { t } = useTranslation('firstLaunch');
  // One real name is enough to show the whole list; with none, a single disabled entry with the id
  // 'default' takes its place.
  const isNamed = devices.some(({ labelIsFallback }) => !labelIsFallback);
  const options = isNamed
    ? devices.map(({ deviceId, label }) => ({ value: deviceId, label, icon }))
    : [{ value: 'default', label: t('audioVideo.systemDefault'), icon }];
  // An id that is no longer listed shows the first option instead, without calling onChoose. The
  // parent's chosenId stays as it was.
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

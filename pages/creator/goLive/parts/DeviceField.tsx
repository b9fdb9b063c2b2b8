import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { goLiveText } from '../goLiveText.ts';

interface DeviceFieldProps {
  label: string;
  icon: IconName;
  iconOff: IconName;
  devices: readonly { readonly deviceId: string; readonly label: string }[];
  /** Null while nobody hears or sees the person. */
  chosenId: string | null;
  onChoose(deviceId: string | null): void;
}

const off = 'off';

/** Which device is heard or seen, or none. */
export function DeviceField({ label, icon, iconOff, devices, chosenId, onChoose }: DeviceFieldProps) {
  const { t } = goLiveText.useTexts();
  // Before they are allowed, devices have no names.
  const known = devices.length ? devices : [{ deviceId: 'default', label }];
  const options = [
    { value: off, label: t('deviceOff'), icon: iconOff },
    ...known.map(device => ({ value: device.deviceId, label: device.label, icon })),
  ];
  const chosen = chosenId === null ? off : (known.find(({ deviceId }) => deviceId === chosenId) ?? known[0]!).deviceId;
  return (
    <Field label={label}>
      <Select options={options} value={chosen} onChange={id => onChoose(id === off ? null : id)} />
    </Field>
  );
}

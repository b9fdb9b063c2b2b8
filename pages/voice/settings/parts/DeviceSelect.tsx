import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { Select } from '#ui/fields/Select.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { voiceDeviceService } from '../../devices/voiceDeviceService.ts';

interface DeviceSelectProps {
  kind: 'input' | 'output';
  label: string;
  /** Stands for a machine without such a device. */
  none: string;
}

export function DeviceSelect({ kind, label, none }: DeviceSelectProps) {
  const { t } = useSettingsTranslation();
  const { devices, selected, isKnown } = useStoreValue(voiceDeviceService, state => ({
    devices: state[`${kind}Devices`],
    isKnown: state.setupStatus !== 'idle',
    selected: state[kind === 'input' ? 'selectedInputId' : 'selectedOutputId'],
  }));
  const options = devices.length
    ? devices.map(({ deviceId, label }) => ({ value: deviceId, label }))
    : [{ value: 'default', label: isKnown ? none : t('voice.checkingDevices') }];
  const chosen = options.find(({ value }) => value === selected) ?? options[0]!;
  return (
    <SettingRow
      label={label}
      control={
        <Select
          aria-label={label}
          options={options}
          value={chosen.value}
          disabled={devices.every(({ labelIsFallback }) => labelIsFallback)}
          onChange={id =>
            void (kind === 'input' ? voiceDeviceService.selectInput(id) : voiceDeviceService.selectOutput(id))
          }
        />
      }
    />
  );
}

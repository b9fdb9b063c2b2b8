import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { DeviceSelect } from '../../devices/DeviceSelect.tsx';
import { voiceDeviceService } from '../../devices/voiceDeviceService.ts';

interface DeviceRowProps {
  kind: 'input' | 'output';
  label: string;
  /** Stands for a machine without such a device. */
  none: string;
}

export function DeviceRow({ kind, label, none }: DeviceRowProps) {
  const { t } = useSettingsTranslation();
  const { devices, selected, isKnown } = useStoreValue(voiceDeviceService, state => ({
    devices: state[`${kind}Devices`],
    isKnown: state.setupStatus !== 'idle',
    selected: state[kind === 'input' ? 'selectedInputId' : 'selectedOutputId'],
  }));
  return (
    <SettingRow
      label={label}
      control={
        <DeviceSelect
          label={label}
          devices={devices}
          chosenId={selected}
          none={isKnown ? none : t('voice.checkingDevices')}
          onChoose={id =>
            void (kind === 'input' ? voiceDeviceService.selectInput(id) : voiceDeviceService.selectOutput(id))
          }
        />
      }
    />
  );
}

import { useEffect } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import type { MenuItems } from '#ui/layers/MenuPopup.tsx';
import { cameraCheck } from '#voice/devices/cameraCheck.ts';
import { voiceDeviceService } from '#voice/devices/voiceDeviceService.ts';
import { meetingControlService } from './meetingControlService.ts';

interface Device {
  readonly deviceId: string;
  readonly label: string;
  readonly labelIsFallback: boolean;
}

export function MicrophoneMenu() {
  const { inputDevices, selectedInputId } = useStoreValue(voiceDeviceService, ({ inputDevices, selectedInputId }) => ({
    inputDevices,
    selectedInputId,
  }));
  const choose = (deviceId: string) => void voiceDeviceService.selectInput(deviceId);
  return <DeviceMenu label="dock.microphones" devices={inputDevices} chosenId={selectedInputId} onChoose={choose} />;
}

export function CameraMenu() {
  const { use } = useShell();
  const { cameras, selectedCameraId } = useStoreValue(cameraCheck, ({ cameras, selectedCameraId }) => ({
    cameras,
    selectedCameraId,
  }));
  useEffect(() => void cameraCheck.refreshDevices(), []);
  const choose = (deviceId: string) => void use(meetingControlService).selectCamera(deviceId);
  return <DeviceMenu label="dock.cameras" devices={cameras} chosenId={selectedCameraId} onChoose={choose} />;
}

interface DeviceMenuProps {
  label: 'dock.microphones' | 'dock.cameras';
  devices: readonly Device[];
  chosenId: string;
  onChoose: (deviceId: string) => void;
}

function DeviceMenu({ label, devices, chosenId, onChoose }: DeviceMenuProps) {
  const { t } = useTranslation('meetings');
  const { t: tFirst } = useTranslation('firstLaunch');
  // Until they may be used they have no names, and there is nothing to choose from.
  const named = devices.filter(({ labelIsFallback }) => !labelIsFallback);
  const items: MenuItems = named.map(device => ({
    label: device.label,
    checked: device.deviceId === chosenId,
    exclusive: true,
    onSelect: () => onChoose(device.deviceId),
  }));
  const instead = devices.length ? tFirst('audioVideo.systemDefault') : t('dock.noDevice');
  const none: MenuItems = [{ label: instead, disabled: true, onSelect() {} }];
  return <MenuButton icon="chevronDown" size="s" filled={false} label={t(label)} items={items.length ? items : none} />;
}

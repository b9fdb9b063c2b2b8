import { useEffect } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { cameraCheck } from '#voice/devices/cameraCheck.ts';
import { voiceDeviceService } from '#voice/devices/voiceDeviceService.ts';
import { DeviceField } from './DeviceField.tsx';
import { goLiveDraft } from './goLiveDraft.ts';

/** Whether people hear and see the broadcaster beside what is shown. */
export function Devices() {
  const { t } = useTranslation('firstLaunch');
  const draft = useShell().use(goLiveDraft);
  const { hasMicrophone, hasCamera } = useStoreValue(draft);
  const { cameras, selectedCameraId } = useStoreValue(cameraCheck, ({ cameras, selectedCameraId }) => ({
    cameras,
    selectedCameraId,
  }));
  const { inputDevices, selectedInputId } = useStoreValue(voiceDeviceService, ({ inputDevices, selectedInputId }) => ({
    inputDevices,
    selectedInputId,
  }));
  useEffect(() => {
    cameraCheck.activate();
    void voiceDeviceService.refresh();
    if (draft.getSnapshot().hasCamera) void cameraCheck.startCameraPreview();
    return cameraCheck.deactivate;
  }, [draft]);

  function chooseMicrophone(deviceId: string | null) {
    draft.update(last => ({ ...last, hasMicrophone: deviceId !== null }));
    if (deviceId !== null) void voiceDeviceService.selectInput(deviceId);
  }
  async function chooseCamera(deviceId: string | null) {
    draft.update(last => ({ ...last, hasCamera: deviceId !== null }));
    if (deviceId === null) return cameraCheck.stopCameraPreview();
    const isShown = cameraCheck.getSnapshot().cameraPreviewActive;
    await cameraCheck.selectCamera(deviceId);
    if (!isShown) await cameraCheck.startCameraPreview();
  }
  return (
    <div className="creator-go-live-devices">
      <DeviceField
        label={t('audioVideo.microphone')}
        icon="microphone"
        iconOff="micOff"
        devices={inputDevices}
        chosenId={hasMicrophone ? selectedInputId : null}
        onChoose={chooseMicrophone}
      />
      <DeviceField
        label={t('camera.select')}
        icon="camera"
        iconOff="cameraOff"
        devices={cameras}
        chosenId={hasCamera ? selectedCameraId : null}
        onChoose={id => void chooseCamera(id)}
      />
    </div>
  );
}

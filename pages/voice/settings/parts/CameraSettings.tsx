import { useEffect } from 'react';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { cameraCheck } from '../../devices/cameraCheck.ts';
import { DeviceSelect } from '../../devices/DeviceSelect.tsx';
import { PreviewVideo } from '../../devices/PreviewVideo.tsx';
import { voiceSession } from '../../session/voiceSession.ts';

/** Shows people themselves as others would see them. The picture stays on this machine. */
export function CameraSettings() {
  const { t } = useSettingsTranslation();
  const { t: tVoice } = useTranslation('voice');
  const { cameras, selectedCameraId, cameraPreviewStream: stream, busy, error } = useStoreValue(cameraCheck);
  const { startCameraPreview, stopCameraPreview } = cameraCheck;
  const voice = useShell().use(voiceSession);
  const chosen = cameras.find(({ deviceId }) => deviceId === selectedCameraId) ?? cameras[0];
  const isChoice = chosen ? !chosen.labelIsFallback : error?.code === 'CAMERA_MISSING';

  useEffect(() => {
    cameraCheck.activate();
    return cameraCheck.deactivate;
  }, []);

  /** Also changes over while others already see the person. */
  async function choose(deviceId: string) {
    const isTaken = await cameraCheck.selectCamera(deviceId);
    if (isTaken && voice.getSnapshot().cameraEnabled) await voice.service?.setCameraEnabled(true, deviceId);
  }

  return (
    <section id="voice-settings-camera" aria-label={t('voice.cameraTitle')}>
      {error && <Notice tone="danger">{tVoice('device.cameraUnavailable')}</Notice>}
      {isChoice && (
        <SettingRow
          label={t('voice.cameraTitle')}
          control={
            <DeviceSelect
              label={t('voice.cameraTitle')}
              devices={cameras}
              chosenId={selectedCameraId}
              none={tVoice('call.noCamera')}
              onChoose={id => void choose(id)}
            />
          }
        />
      )}
      <SettingRow
        label={t('voice.cameraLabel')}
        hint={t('voice.cameraPolicyHint')}
        control={
          <Button busy={busy} onClick={() => (stream ? stopCameraPreview() : void startCameraPreview())}>
            {t(stream ? 'voice.stopTest' : 'voice.startTest')}
          </Button>
        }
      />
      {stream && (
        <PreviewVideo stream={stream} label={t('voice.cameraLabel')} isMirrored onFailed={stopCameraPreview} />
      )}
    </section>
  );
}

import { useEffect } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { cameraCheck } from '#voice/devices/cameraCheck.ts';
import { DeviceSelect } from '#voice/devices/DeviceSelect.tsx';
import { cameraResult } from './cameraResult.ts';
import { MediaSection } from './MediaSection.tsx';

const faults = {
  CAMERA_DENIED: ['camera.accessBlocked', 'camera.permissionBlockedBody'],
  CAMERA_MISSING: ['camera.noCameraFound', 'camera.unavailableBody'],
  CAMERA_BUSY: ['camera.inUse', 'camera.inUseBody'],
  CAMERA_UNSUPPORTED: ['camera.unsupported', 'camera.unsupportedBody'],
  DEVICE_UNAVAILABLE: ['camera.error', 'camera.error.unknown'],
} as const;

/** The picture itself is shown at the side, as large as others will see it. */
export function FirstLaunchCameraSetup() {
  const { t } = useTranslation('firstLaunch');
  const { cameras, selectedCameraId, cameraPermission, cameraPreviewActive, busy, error } = useStoreValue(cameraCheck);
  const result = useStoreValue(cameraResult);
  useEffect(() => {
    cameraCheck.activate();
    return cameraCheck.deactivate;
  }, []);

  const code = error?.code ?? (cameraPermission === 'denied' ? 'CAMERA_DENIED' : undefined);
  const [fault, advice] = code ? faults[code] : [];
  function toggle() {
    if (cameraPreviewActive) return cameraCheck.stopCameraPreview();
    cameraResult.set('none');
    void cameraCheck.startCameraPreview();
  }
  function skip() {
    cameraCheck.stopCameraPreview();
    cameraResult.set('skipped');
  }
  const rest =
    result === 'passed' ? 'ready.status.tested' : result === 'skipped' ? 'state.skipped' : 'camera.notTested';
  return (
    <MediaSection
      title={t('camera.title')}
      state={t(fault ?? (cameraPreviewActive ? 'camera.active' : rest))}
      tone={fault ? 'danger' : cameraPreviewActive || result === 'passed' ? 'success' : 'neutral'}
      fault={advice && t(advice)}
    >
      <div className="account-media-pair">
        <DeviceSelect
          label={t('camera.select')}
          icon="camera"
          devices={cameras}
          chosenId={selectedCameraId}
          disabled={busy}
          onChoose={id => void cameraCheck.selectCamera(id)}
        />
        <Button busy={busy} disabled={code === 'CAMERA_UNSUPPORTED'} onClick={toggle}>
          {t(cameraPreviewActive ? 'camera.stop' : 'camera.start')}
        </Button>
      </div>
      {fault && result !== 'skipped' && (
        <Button kind="quiet" size="s" onClick={skip}>
          {t('camera.skip')}
        </Button>
      )}
    </MediaSection>
  );
}

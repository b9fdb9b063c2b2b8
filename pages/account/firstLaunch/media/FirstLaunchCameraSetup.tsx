/*
 * Lets people try their camera, pick another one or skip the check. The device state comes from
 * cameraCheck, while cameraSummary holds what came of the trial. Pressing start notes an attempt
 * and opens the preview; MediaView shows the stream and notes whether a picture really came.
 * Errors are turned into a short state, a reason and some advice, and a camera that can't be used
 * at all replaces the controls with a primer.
 */
import { useEffect } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { cameraCheck } from '#voice/devices/cameraCheck.ts';
import { DeviceSelect } from '#voice/devices/DeviceSelect.tsx';
import { cameraSummary, summarizeCamera } from './cameraSummary.ts';
import { MediaHealth } from './MediaHealth.tsx';
import { MediaPrimer } from './MediaPrimer.tsx';
import { MediaSection } from './MediaSection.tsx';

/** How it stands, what went wrong, and what people can do about it. */
const faults = {
  CAMERA_DENIED: ['camera.accessBlocked', 'camera.error.denied', 'camera.permissionBlockedBody'],
  CAMERA_MISSING: ['camera.unavailable', 'camera.error.unavailable', 'camera.unavailableBody'],
  CAMERA_BUSY: ['camera.inUse', 'camera.error.inUse', 'camera.inUseBody'],
  CAMERA_UNSUPPORTED: ['camera.unsupported', 'camera.error.unsupported', 'camera.unsupportedBody'],
  DEVICE_UNAVAILABLE: ['camera.error', 'camera.error.unknown', undefined],
} as const;

/** The picture itself is shown at the side, as large as others will see it. */
export function FirstLaunchCameraSetup() {
  const { t } = useTranslation('firstLaunch');
  const camera = useStoreValue(cameraCheck);
  const { cameras, selectedCameraId, cameraPermission, cameraPreviewActive: isShown, busy, error, notice } = camera;
  const { passed, skipped } = useStoreValue(cameraSummary);
  // Activated on mount and deactivated on unmount, so the effect must stay above the early return
  // below, as hooks have to run in the same order on each render.
  useEffect(() => {
    cameraCheck.activate();
    return cameraCheck.deactivate;
  }, []);

  // A reported error goes before the permission. A denied permission counts as a fault of its own,
  // so the block shows even before anybody presses start.
  const code = error?.code ?? (cameraPermission === 'denied' ? 'CAMERA_DENIED' : undefined);
  // While a new try is running the old fault is hidden: the empty array leaves all three
  // undefined. CAMERA_BUSY, for example, gives 'camera.inUse' for the tag, and its reason and
  // advice are joined into one alert.
  const [fault, reason, advice] = code && !busy ? faults[code] : [];
  // Starting clears an earlier pass or skip first. An opened stream doesn't count as passed yet;
  // that is noted once the preview shows a picture.
  function start() {
    summarizeCamera({ attempted: true, passed: false, skipped: false });
    void cameraCheck.startCameraPreview();
  }
  function skip() {
    // Skipping ends a running preview too, so that the camera doesn't stay on for a check people
    // have left.
    cameraCheck.stopCameraPreview();
    summarizeCamera({ passed: false, skipped: true });
  }
  const skipping = (
    <Button kind="quiet" size="s" onClick={skip}>
      {t('camera.skip')}
    </Button>
  );
  const rest = passed ? 'ready.status.tested' : skipped ? 'state.skipped' : 'camera.notTested';
  // The first that applies wins: starting, then a fault, then a live preview, then what is
  // remembered. A camera tested earlier and now blocked thus shows 'camera.accessBlocked' and not
  // 'ready.status.tested'.
  const state = busy ? 'camera.starting' : (fault ?? (isShown ? 'camera.active' : rest));
  const title = t('camera.title');

  // A missing camera leads here just when no other is listed. With one left, the full section
  // stays, so that people can choose it.
  if (code === 'CAMERA_UNSUPPORTED' || (code === 'CAMERA_MISSING' && !cameras.length)) {
    const isMissing = code === 'CAMERA_MISSING';
    return (
      <MediaSection title={title} state={skipped && t('state.skipped')}>
        <MediaPrimer
          isBroken
          title={t(isMissing ? 'camera.noCameraFound' : 'camera.unsupported')}
          text={t(isMissing ? 'camera.unavailableBody' : 'camera.unsupportedBody')}
        >
          {isMissing && <Button onClick={start}>{t('audioVideo.tryAgain')}</Button>}
        </MediaPrimer>
        {skipping}
      </MediaSection>
    );
  }
  // The selected id can outlive its device, so it is looked up among the cameras found now.
  const isFound = cameras.some(({ deviceId }) => deviceId === selectedCameraId);
  // A running preview proves the access, even if the permission isn't reported as 'granted'.
  const isAllowed = cameraPermission === 'granted' || isShown;
  return (
    <MediaSection
      title={title}
      hint={t('camera.body')}
      state={t(state)}
      tone={fault ? 'danger' : isShown || passed ? 'success' : 'neutral'}
      fault={reason && [t(reason), advice && t(advice)].filter(Boolean).join(' ')}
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
        <Button busy={busy} onClick={isShown ? cameraCheck.stopCameraPreview : start}>
          {t(isShown ? 'camera.stop' : 'camera.start')}
        </Button>
      </div>
      {code === 'CAMERA_MISSING' && notice && (
        <p role="status" className="account-setup-note">
          {t('camera.deviceChanged')}
        </p>
      )}
      <div className="account-media-end">
        <MediaHealth
          label={t('camera.healthLabel')}
          facts={[
            [t('camera.deviceStatus'), t(isFound ? 'camera.detected' : 'camera.unavailable')],
            [t('camera.permissionStatus'), t(isAllowed ? 'camera.granted' : (fault ?? 'camera.notTested'))],
            [t('camera.previewStatus'), t(isShown ? 'camera.active' : 'camera.notTested')],
          ]}
        />
        {skipping}
      </div>
    </MediaSection>
  );
}

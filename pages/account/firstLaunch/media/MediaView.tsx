/*
 * Shows the camera, the microphone's state and the shared screen while the checks run beside it.
 * It opens no device: the streams come from cameraCheck and screenCheck, which the setup sections
 * drive. What it gives back is the proof, as PreviewVideo tells whether a stream could be shown
 * and the answer goes to the camera summary or to screenCheck.
 */
import { useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { cameraCheck } from '#voice/devices/cameraCheck.ts';
import { PreviewVideo } from '#voice/devices/PreviewVideo.tsx';
import type { ShownPreview } from '#voice/devices/previewStream.ts';
import { voiceDeviceService } from '#voice/devices/voiceDeviceService.ts';
import { summarizeCamera } from './cameraSummary.ts';
import { screenCheck } from './screenCheck.ts';
import './MediaView.css';

/** Oneself, as others will see and hear one. */
export function MediaView() {
  const { t } = useTranslation('firstLaunch');
  // Speaking needs a running test and a level that reaches the sensitivity: at a sensitivity of
  // 0.3, a level of 0.3 counts and 0.29 doesn't. A passed test keeps its caption after it has
  // ended.
  const { isTesting, isHeard, isSpeaking } = useStoreValue(voiceDeviceService, state => ({
    isTesting: state.microphoneTestActive,
    isHeard: state.microphoneTestPassed,
    isSpeaking: state.microphoneTestActive && state.microphoneLevel >= state.inputSensitivity,
  }));
  // The sizes aren't cleared when a stream ends, which is why each is drawn only beside a stream
  // that is there.
  const [cameraSize, setCameraSize] = useState<ShownPreview>();
  const [screenSize, setScreenSize] = useState<ShownPreview>();
  const camera = useStoreValue(cameraCheck, ({ cameraPreviewStream }) => cameraPreviewStream);
  // The kind is looked up by the chosen id. If no source matches, it is undefined and the caption
  // speaks of a screen.
  const { stream: screen, kind } = useStoreValue(screenCheck, ({ stream, sources, chosenId }) => ({
    stream,
    kind: sources.find(({ id }) => id === chosenId)?.type,
  }));
  const measure = ({ videoWidth: width, videoHeight: height }: ShownPreview) =>
    t('camera.previewDimensions', { width, height });
  return (
    <div className="account-first-launch-scene">
      <div className="account-selfie">
        <figure data-speaking={isSpeaking}>
          {camera ? (
            <PreviewVideo
              stream={camera}
              label={t('camera.previewLabel')}
              isMirrored
              onShown={preview => {
                setCameraSize(preview);
                // This is where the camera passes, replacing the passed: false that was noted when
                // people pressed start.
                summarizeCamera({ attempted: true, passed: true, skipped: false });
              }}
              onFailed={() => {
                // A stream that can't be shown is closed, so the camera doesn't run on behind the
                // idle picture.
                cameraCheck.stopCameraPreview();
                summarizeCamera({ attempted: true, passed: false });
              }}
            />
          ) : (
            <p>
              <Icon name="cameraOff" size="xl" />
              {t('camera.previewIdle')}
            </p>
          )}
          {(isTesting || isHeard) && (
            <figcaption>
              <Icon name="microphone" size={14} filled />
              {t(isHeard ? 'audioVideo.testPassed' : 'audioVideo.listening')}
            </figcaption>
          )}
          {camera && cameraSize && <small>{measure(cameraSize)}</small>}
        </figure>
        {screen && (
          <figure>
            <PreviewVideo
              stream={screen}
              label={t('screen.previewLabel')}
              onShown={preview => {
                setScreenSize(preview);
                // The capture counts as confirmed once its picture is shown; a failed preview
                // passes false instead.
                screenCheck.confirm(true);
              }}
              onFailed={() => screenCheck.confirm(false)}
            />
            <figcaption>
              <Icon name="screen" size={14} filled />
              {t(kind === 'window' ? 'screen.sourceWindow' : 'screen.sourceScreen')}
              {screenSize && <small>{measure(screenSize)}</small>}
            </figcaption>
          </figure>
        )}
      </div>
    </div>
  );
}

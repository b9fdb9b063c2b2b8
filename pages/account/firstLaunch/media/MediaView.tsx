import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { cameraCheck } from '#voice/devices/cameraCheck.ts';
import { PreviewVideo } from '#voice/devices/PreviewVideo.tsx';
import { voiceDeviceService } from '#voice/devices/voiceDeviceService.ts';
import { cameraResult } from './cameraResult.ts';
import { screenCheck } from './screenCheck.ts';
import './MediaView.css';

/** Oneself, as others will see and hear one. */
export function MediaView() {
  const { t } = useTranslation('firstLaunch');
  const { isTesting, isHeard, isSpeaking } = useStoreValue(voiceDeviceService, state => ({
    isTesting: state.microphoneTestActive,
    isHeard: state.microphoneTestPassed,
    isSpeaking: state.microphoneTestActive && state.microphoneLevel >= state.inputSensitivity,
  }));
  const camera = useStoreValue(cameraCheck, ({ cameraPreviewStream }) => cameraPreviewStream);
  const screen = useStoreValue(screenCheck, ({ stream }) => stream);
  return (
    <div className="account-first-launch-scene">
      <div className="account-selfie">
        <figure data-speaking={isSpeaking}>
          {camera ? (
            <PreviewVideo
              stream={camera}
              label={t('camera.previewLabel')}
              isMirrored
              onShown={() => cameraResult.set('passed')}
              onFailed={cameraCheck.stopCameraPreview}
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
        </figure>
        {screen && (
          <figure>
            <PreviewVideo
              stream={screen}
              label={t('screen.previewLabel')}
              onShown={() => screenCheck.confirm(true)}
              onFailed={() => screenCheck.confirm(false)}
            />
            <figcaption>
              <Icon name="screen" size={14} filled />
              {t('screen.sourceScreen')}
            </figcaption>
          </figure>
        )}
      </div>
    </div>
  );
}

import { useStoreValue } from '#core/state/useStoreValue.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { liveNowText } from '#live/texts/liveNowText.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { cameraCheck } from '#voice/devices/cameraCheck.ts';
import { PreviewVideo } from '#voice/devices/PreviewVideo.tsx';
import type { ChosenScreen } from '#voice/sharing/ScreenSharePickerModal.tsx';
import type { PreparedScreen } from '../beginBroadcast.ts';
import { goLiveText } from '../goLiveText.ts';

interface ScreenPreviewProps {
  screen: PreparedScreen | undefined;
  isBusy: boolean;
  take(...screen: ChosenScreen): Promise<ServiceResult>;
}

/** The stream as others will see it: the screen, and the person in its corner. */
export function ScreenPreview({ screen, isBusy, take }: ScreenPreviewProps) {
  const { t } = goLiveText.useTexts();
  const { t: tNow } = liveNowText.useTexts();
  const { t: tVoice } = useTranslation('voice');
  const { t: tMeetings } = useTranslation('meetings');
  const { t: tFirst } = useTranslation('firstLaunch');
  const { dialogs } = useShell();
  const { stream: camera } = useStoreValue(cameraCheck, ({ cameraPreviewStream }) => ({ stream: cameraPreviewStream }));
  const choose = () =>
    dialogs.open(async () => (await import('#voice/sharing/ScreenSharePickerModal.tsx')).ScreenSharePickerModal, {
      prepare: { verb: t('showThis'), take },
    });
  return (
    <section className="creator-go-live-picture" aria-label={t('check.screen')}>
      {screen ? (
        <>
          <PreviewVideo
            key={screen.opened.stream.id}
            stream={screen.opened.stream}
            label={screen.label || tNow('surface.screenPreview')}
            onFailed={() => {}}
          />
          <p className="creator-plate">
            <Icon name="eye" size={16} />
            {tMeetings('entry.onlyYou')}
          </p>
          <button type="button" className="creator-plate" disabled={isBusy} onClick={choose}>
            <Icon name="screen" size={16} />
            {tVoice('picker.another')}
          </button>
        </>
      ) : (
        <div>
          <Icon name="screen" size={32} />
          <strong>{tVoice('picker.title')}</strong>
          <Button kind="soft" onClick={choose}>
            {t('chooseScreen')}
          </Button>
        </div>
      )}
      {camera && (
        <div className="creator-go-live-face">
          <PreviewVideo
            stream={camera}
            label={tFirst('camera.previewLabel')}
            isMirrored
            onFailed={cameraCheck.stopCameraPreview}
          />
        </div>
      )}
    </section>
  );
}

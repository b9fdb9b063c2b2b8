import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ownProfileStore } from '#people/members/ownProfileStore.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { tintOf } from '#ui/people/tint.ts';
import { cameraCheck } from '#voice/devices/cameraCheck.ts';
import { PreviewVideo } from '#voice/devices/PreviewVideo.tsx';
import { cameraSentence } from './cameraSentence.ts';
import './MeetingCameraPreview.css';

/** The person as the others will see them: through their camera, or by their picture. */
export function MeetingCameraPreview({ isSeen, isHeard }: { isSeen: boolean; isHeard: boolean }) {
  const { t } = useTranslation('meetings');
  const { t: tFirst } = useTranslation('firstLaunch');
  const { t: tVoice } = useTranslation('voice');
  const { t: tCommunity } = useTranslation('community');
  const { use, userId } = useShell();
  const profile = useStoreValue(use(ownProfileStore));
  const { cameraPreviewStream: stream, busy, error, notice, cameraPermission } = useStoreValue(cameraCheck);
  const { startCameraPreview, stopCameraPreview } = cameraCheck;
  const isShown = stream !== null;
  function explain() {
    if (notice) return notice === 'removed' ? tVoice('device.cameraRemoved') : t(`entry.camera.${notice}`);
    const code = error?.code;
    return code === 'CAMERA_MISSING' ? t('entry.camera.missing') : code && tFirst(cameraSentence(code));
  }
  return (
    <div className="meetings-mirror" data-tint={tintOf(userId)}>
      {stream ? (
        <PreviewVideo stream={stream} label={tFirst('camera.previewLabel')} isMirrored onFailed={stopCameraPreview} />
      ) : (
        <MemberAvatar
          member={{ userId, displayName: profile?.displayName ?? '', avatarUrl: profile?.avatarUrl }}
          size={112}
          imageAlt=""
        />
      )}
      {isSeen && !busy && (error || notice) && (
        <p role={notice ? 'status' : 'alert'} data-notice={notice}>
          <Icon name={error ? 'warning' : 'camera'} size="sm" filled />
          {explain()}
        </p>
      )}
      <footer>
        <span>
          <Icon name={isSeen ? 'eye' : isHeard ? 'voice' : 'headphones'} size="sm" />
          {isHeard && !isSeen ? tCommunity('rooms.modeHint.voice') : t(isSeen ? 'entry.onlyYou' : 'stage.audience')}
        </span>
        {isSeen && cameraPermission !== 'unsupported' && (
          <Button
            size="s"
            icon={isShown ? 'cameraOff' : 'camera'}
            busy={busy}
            onClick={() => (isShown ? stopCameraPreview() : void startCameraPreview())}
          >
            {t(isShown ? 'entry.stopPreview' : 'entry.showCamera')}
          </Button>
        )}
      </footer>
    </div>
  );
}

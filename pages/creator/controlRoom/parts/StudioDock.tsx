import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { LiveTime } from '#live/shares/LiveTime.tsx';
import { liveNowText } from '#live/texts/liveNowText.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Dock, DockButton } from '#ui/stage/Dock.tsx';
import { roomControls } from '#voice/rooms/roomControls.ts';
import { useRoomState } from '#voice/rooms/useRoomState.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { goLiveText } from '../../goLive/goLiveText.ts';
import type { StudioSession } from '../creatorStudioService.ts';

const loadScreenPicker = async () => (await import('#voice/sharing/ScreenSharePickerModal.tsx')).ScreenSharePickerModal;
const loadEndBroadcast = async () => (await import('../EndBroadcastDialog.tsx')).EndBroadcastDialog;
const loadScreenQuality = async () => (await import('#voice/sharing/ScreenQualityDialog.tsx')).ScreenQualityDialog;

interface StudioDockProps {
  session: StudioSession;
  /** Otherwise it is sent from another window, and can only be ended here. */
  isHere: boolean;
}

/** What broadcasters do while they are live. */
export function StudioDock({ session, isHere }: StudioDockProps) {
  const { t } = goLiveText.useTexts();
  const { t: tVoice } = useTranslation('voice');
  const { t: tNow } = liveNowText.useTexts();
  const { use, dialogs } = useShell();
  const { muted, canSpeak, canUseCamera, cameraEnabled } = useRoomState();
  const screen = useShellValue(
    shell => shell.use(voiceSession),
    ({ screenShares }) => screenShares.find(({ isLocal }) => isLocal),
  );
  const { toggleMute, toggleCamera } = use(roomControls);
  const choose = () => dialogs.open(loadScreenPicker, {});
  const end = () =>
    dialogs.open(loadEndBroadcast, {
      liveSessionId: session.id,
    });
  return (
    <Dock
      label={tNow('account.own')}
      start={<LiveTime share={session} />}
      end={
        session.isOwner && (
          <Button kind="danger" icon="close" onClick={end}>
            {t('end.verb')}
          </Button>
        )
      }
    >
      {isHere && (
        <>
          <DockButton
            icon={muted ? 'micOff' : 'microphone'}
            label={tVoice(muted ? 'room.unmute' : 'room.mute')}
            aria-label={tVoice(muted ? 'bar.unmute' : 'bar.mute')}
            state={muted ? 'off' : undefined}
            aria-disabled={!canSpeak && muted}
            onClick={toggleMute}
          />
          {canUseCamera && (
            <DockButton
              icon="camera"
              label={tVoice('room.camera')}
              aria-label={tVoice(cameraEnabled ? 'bar.cameraOff' : 'bar.cameraOn')}
              state={cameraEnabled ? 'on' : undefined}
              onClick={toggleCamera}
            />
          )}
          <DockButton icon="screen" label={t('screen')} aria-label={tVoice('picker.another')} onClick={choose} />
          {screen && (
            <DockButton
              icon="settings"
              label={tVoice('room.quality')}
              onClick={() =>
                dialogs.open(loadScreenQuality, {
                  of: screen,
                })
              }
            />
          )}
        </>
      )}
    </Dock>
  );
}

import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { roomControls } from '../rooms/roomControls.ts';
import { useOwnShare } from '../rooms/useOwnShare.ts';
import { useRoomState } from '../rooms/useRoomState.ts';
import { directCalls } from './directCalls.ts';
import './CallControls.css';

/** What people do while they talk. Who isn't in the room, for example after a restart, can come back. */
export function CallControls({ isInRoom, compact = false }: { isInRoom: boolean; compact?: boolean }) {
  const { use, overlays } = useShell();
  const { t } = useTranslation('voice');
  const { muted, cameraEnabled } = useRoomState();
  const { isSharing, canShare } = useOwnShare();
  const controls = use(roomControls);
  const calls = use(directCalls);
  return (
    <>
      {isInRoom ? (
        <>
          <IconButton
            icon={muted ? 'micOff' : 'microphone'}
            label={t(muted ? 'panel.unmute' : 'panel.mute')}
            pressed={muted}
            onClick={controls.toggleMute}
          />
          <IconButton
            icon={cameraEnabled ? 'camera' : 'cameraOff'}
            label={t(cameraEnabled ? 'panel.cameraOff' : 'panel.cameraOn')}
            pressed={cameraEnabled}
            onClick={controls.toggleCamera}
          />
          {canShare && (
            <IconButton
              icon="screen"
              label={t(isSharing ? 'room.stopSharing' : 'bar.shareScreen')}
              pressed={isSharing}
              onClick={controls.toggleSharing}
            />
          )}
          {!compact && (
            <IconButton
              icon="settings"
              label={t('room.settings')}
              onClick={() => overlays.openSettings('Voice & Video')}
            />
          )}
        </>
      ) : compact ? (
        <IconButton icon="phone" label={t('panel.rejoin')} onClick={() => void calls.rejoin()} />
      ) : (
        <Button size="s" onClick={() => void calls.rejoin()}>
          {t('panel.rejoin')}
        </Button>
      )}
      <IconButton
        className="voice-call-end"
        icon="phoneOff"
        label={t('panel.hangUp')}
        onClick={() => void calls.hangUp()}
      />
    </>
  );
}

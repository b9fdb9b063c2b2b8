import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import type { RoomAction, RunningRoom } from './runningRoom.ts';
import './RoomControls.css';

interface RoomControlsProps {
  room: RunningRoom;
  onControl(action: RoomAction): void;
}

export function RoomControls({ room, onControl }: RoomControlsProps) {
  const { t } = useTranslation('voice');
  const { muted, deafened, cameraEnabled } = room;
  return (
    <div className="companion-room-controls">
      <IconButton
        icon={muted ? 'micOff' : 'microphone'}
        label={t(muted ? 'bar.unmute' : 'bar.mute')}
        pressed={muted}
        disabled={!room.canSpeak && muted}
        onClick={() => onControl('toggleMute')}
      />
      <IconButton
        icon={deafened ? 'volumeOff' : 'headphones'}
        label={t(deafened ? 'bar.undeafen' : 'bar.deafen')}
        pressed={deafened}
        onClick={() => onControl('toggleDeafen')}
      />
      {room.canUseCamera && (
        <IconButton
          icon="camera"
          label={t(cameraEnabled ? 'bar.cameraOff' : 'bar.cameraOn')}
          pressed={cameraEnabled}
          onClick={() => onControl('toggleCamera')}
        />
      )}
      <IconButton
        className="companion-room-leave"
        icon="phoneOff"
        label={t(room.isCall ? 'panel.hangUp' : 'bar.leave')}
        onClick={() => onControl('leave')}
      />
    </div>
  );
}

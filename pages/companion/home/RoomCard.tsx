import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { AvatarStack } from '#ui/people/AvatarStack.tsx';
import type { RunningRoom } from './home.ts';

interface RoomCardProps {
  room: RunningRoom;
  act(action: 'toggleMute' | 'toggleDeafen' | 'toggleCamera' | 'leaveRoom'): void;
}

/** Where the person is talking. Sound and microphone stay with the main window. */
export function RoomCard({ room, act }: RoomCardProps) {
  const { t } = useTranslation('voice');
  const { muted, deafened } = room;
  return (
    <section className="companion-home-room" aria-label={t('bar.aria')}>
      <div>
        <span>
          <strong>{room.name || t('bar.channelFallback')}</strong>
          {room.communityName && <small>{room.communityName}</small>}
        </span>
        <AvatarStack members={room.people} />
      </div>
      <div>
        <IconButton
          icon={muted ? 'micOff' : 'microphone'}
          label={t(muted ? 'bar.unmute' : 'bar.mute')}
          pressed={muted}
          disabled={!room.canSpeak && muted}
          onClick={() => act('toggleMute')}
        />
        <IconButton
          icon={deafened ? 'volumeOff' : 'headphones'}
          label={t(deafened ? 'bar.undeafen' : 'bar.deafen')}
          pressed={deafened}
          onClick={() => act('toggleDeafen')}
        />
        {room.canUseCamera && (
          <IconButton
            icon="camera"
            label={t(room.cameraEnabled ? 'bar.cameraOff' : 'bar.cameraOn')}
            pressed={room.cameraEnabled}
            onClick={() => act('toggleCamera')}
          />
        )}
        <IconButton icon="phoneOff" label={t('bar.leave')} onClick={() => act('leaveRoom')} />
      </div>
    </section>
  );
}

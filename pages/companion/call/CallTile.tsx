import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { StageTile } from '#ui/stage/StageTile.tsx';
import { CameraPicture } from '#voice/pictures/CameraPicture.tsx';
import type { PersonInRoom } from './runningRoom.ts';

interface CallTileProps {
  person: PersonInRoom;
  picture?: MediaStream | undefined;
  onClick?: () => void;
}

export function CallTile({ person, picture, onClick }: CallTileProps) {
  const { t } = useTranslation('voice');
  const { displayName, isSpeaking, isMuted, isOwn } = person;
  return (
    <StageTile
      member={person}
      speaking={isSpeaking}
      muted={isMuted}
      status={t(isSpeaking ? 'room.speaking' : isMuted ? 'room.muted' : 'room.connected')}
      onClick={onClick}
    >
      {picture && <CameraPicture stream={picture} label={displayName} isMirrored={isOwn} />}
    </StageTile>
  );
}

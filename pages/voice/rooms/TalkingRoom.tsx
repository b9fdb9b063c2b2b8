import type { ActiveVoiceRoom } from '#shell/navigation/badgeFacts.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { AvatarStack } from '#ui/people/AvatarStack.tsx';

interface TalkingRoomProps {
  room: Pick<ActiveVoiceRoom, 'participants'>;
  name: string;
  detail: string;
  onOpen(): void;
}

/** A voice room in which people talk at this moment, with their faces. */
export const TalkingRoom = ({ room, name, detail, onOpen }: TalkingRoomProps) => (
  <ListRow
    className="voice-talking-room"
    start={<Icon name="voice" size={18} />}
    title={name}
    detail={detail}
    end={
      <AvatarStack
        size={24}
        members={room.participants.map(({ identity, name: displayName }) => ({ userId: identity, displayName }))}
      />
    }
    onClick={onOpen}
  />
);

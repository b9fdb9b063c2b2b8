import { useEffect } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import { findWorkspaceChannel } from '#communities/joined/workspaceChannels.ts';
import { openCommunity } from '#communities/opening/openCommunity.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { activeVoiceRooms } from '#shell/navigation/badgeFacts.ts';
import { isInRoom } from '#voice/rooms/isInRoom.ts';
import { roomsElsewhere } from '#voice/rooms/roomsElsewhere.ts';
import { TalkingRoom } from '#voice/rooms/TalkingRoom.tsx';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { SideSection } from '../SideSection.tsx';

const most = 4;

/** Where people talk at this moment, but for the room that the person is in. */
export function TalkingRooms() {
  const { t } = useTranslation('feed');
  const shell = useShell();
  const communities = useStoreValue(shell.use(communityStore));
  useEffect(() => shell.use(roomsElsewhere).watch(), [shell]);
  const own = useShellValue(
    ({ use }) => use(voiceSession),
    snapshot => (isInRoom(snapshot, snapshot.roomContext?.channelId ?? '') ? snapshot.roomContext?.channelId : null),
  );
  const rooms = useStoreValue(shell.use(activeVoiceRooms)).flatMap(room => {
    const community = communities.find(({ id }) => id === room.communityId);
    const channel = community && findWorkspaceChannel(community, room.channelId);
    return channel && room.participantCount && room.channelId !== own ? [{ ...room, community, channel }] : [];
  });
  if (!rooms.length) return null;
  return (
    <SideSection title={t('companion.liveNowTitle')}>
      {rooms.slice(0, most).map(({ community, channel, ...room }) => (
        <TalkingRoom
          key={channel.id}
          room={room}
          name={channel.name}
          detail={`${community.name} · ${room.participantCount}`}
          onOpen={() => void openCommunity(shell, community.id, channel.id)}
        />
      ))}
    </SideSection>
  );
}

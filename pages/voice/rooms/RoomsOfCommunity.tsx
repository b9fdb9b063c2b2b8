import { useCommunity } from '#communities/joined/useCommunity.ts';
import { listWorkspaceChannels } from '#communities/joined/workspaceChannels.ts';
import { openCommunity } from '#communities/opening/openCommunity.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { activeVoiceRooms } from '#shell/navigation/badgeFacts.ts';
import { TalkingRoom } from './TalkingRoom.tsx';
import './RoomsOfCommunity.css';

/** On the page of a community: where people talk right now. */
export function RoomsOfCommunity({ communityId }: { communityId: string }) {
  const { t } = useTranslation('voice');
  const shell = useShell();
  const community = useCommunity(communityId);
  const rooms = useStoreValue(shell.use(activeVoiceRooms)).filter(room => room.communityId === communityId);
  if (!community || !rooms.length) return null;
  const channels = listWorkspaceChannels(community);
  return (
    <div className="voice-rooms-here">
      {rooms.map(room => (
        <TalkingRoom
          key={room.channelId}
          room={room}
          name={channels.find(({ id }) => id === room.channelId)?.name ?? ''}
          detail={
            room.participants.map(({ name }) => name).join(' · ') || t('room.count', { count: room.participantCount })
          }
          onOpen={() => void openCommunity(shell, communityId, room.channelId)}
        />
      ))}
    </div>
  );
}

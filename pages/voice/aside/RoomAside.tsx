import { communityStore } from '#communities/joined/communityStore.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { useVoiceParticipantsRailVisibility } from '#shell/notices/deviceChoices.ts';
import { Aside } from '#ui/layout/Sheet.tsx';
import { isAsideOverPage } from '#ui/layout/useAsideLayer.ts';
import { visibleVoiceRooms } from '../rooms/visibleVoiceRooms.ts';
import { RoomChat } from './RoomChat.tsx';
import { RoomPeople } from './RoomPeople.tsx';
import { RoomWatchers } from './RoomWatchers.tsx';
import './RoomAside.css';

/** Who is in the room that is on screen, and what they write. */
export function RoomAside() {
  const { t } = useTranslation('voice');
  const { hideParticipants } = useVoiceParticipantsRailVisibility();
  const onClose = useStoreValue(isAsideOverPage) ? hideParticipants : undefined;
  const { community, channel } = useShellValue(
    shell => shell.use(communityStore).selection,
    selection => selection,
  );
  const people = useShellValue(
    shell => shell.use(visibleVoiceRooms),
    rooms => rooms.find(room => room.channelId === channel.id)?.participants ?? [],
  );
  return (
    <Aside className="voice-aside" label={`${t('room.people')} · ${t('room.chat')}`} onClose={onClose}>
      <h2>
        {t('room.people')}
        <small>{people.length}</small>
      </h2>
      <RoomPeople people={people} channelId={channel.id} />
      <RoomWatchers channelId={channel.id} />
      <RoomChat key={channel.id} community={community} channel={channel} />
    </Aside>
  );
}

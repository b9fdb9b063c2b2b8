import { communityStore } from '#communities/joined/communityStore.ts';
import { getVoiceRights } from '#communities/rules/channelAccess.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { useVoiceParticipantsRailVisibility } from '#shell/notices/deviceChoices.ts';
import { Aside } from '#ui/layout/Sheet.tsx';
import { isAsideOverPage } from '#ui/layout/useAsideLayer.ts';
import { useIsRoomKnown } from '../rooms/useIsRoomKnown.ts';
import { visibleVoiceRooms } from '../rooms/visibleVoiceRooms.ts';
import { RoomWatchers } from './RoomWatchers.tsx';
import { VoiceChannelChatPanel } from './VoiceChannelChatPanel.tsx';
import { VoiceParticipantList } from './VoiceParticipantList.tsx';
import './VoiceParticipantsRail.css';

/** Who is in the room that is on screen, and what they write. */
export function VoiceParticipantsRail() {
  const { userId } = useShell();
  const { t } = useTranslation('voice');
  const { hideParticipants } = useVoiceParticipantsRailVisibility();
  const onClose = useStoreValue(isAsideOverPage) ? hideParticipants : undefined;
  const { community, channel } = useShellValue(shell => shell.use(communityStore).selection);
  const people = useShellValue(
    shell => shell.use(visibleVoiceRooms),
    rooms => rooms.find(room => room.channelId === channel.id)?.participants ?? [],
  );
  const isRead = useIsRoomKnown(channel.id);
  // Whoever may not come in isn't told who is there.
  const isKnown = getVoiceRights(getCommunityAccess(userId, community), channel).canJoin || people.length > 0;
  return (
    <Aside className="voice-aside" label={`${t('room.people')} · ${t('room.chat')}`} onClose={onClose}>
      {isKnown && (
        <>
          <h2>
            {t('room.people')}
            {(people.length > 0 || isRead) && <small>{people.length}</small>}
          </h2>
          <VoiceParticipantList people={people} channelId={channel.id} />
        </>
      )}
      <RoomWatchers channelId={channel.id} />
      <VoiceChannelChatPanel key={channel.id} community={community} channel={channel} />
    </Aside>
  );
}

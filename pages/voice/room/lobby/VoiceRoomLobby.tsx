import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { useIsRoomKnown } from '../../rooms/useIsRoomKnown.ts';
import { visibleVoiceRooms } from '../../rooms/visibleVoiceRooms.ts';
import type { LobbyEntrance } from '../lobbyEntrance.ts';
import { JoinButton } from './JoinButton.tsx';
import { Table } from './Table.tsx';
import { VoiceWelcomeTile } from './VoiceWelcomeTile.tsx';
import './VoiceRoomLobby.css';

interface LobbyProps extends LobbyEntrance {
  community: WorkspaceCommunity;
  channelId: string;
}

const mostNames = 3;

/** The room as one sees it from the door. */
export function VoiceRoomLobby({ community, channelId, ...entrance }: LobbyProps) {
  const { t, locale } = useTranslation('voice');
  const texts = useUiTexts();
  const room = useShellValue(
    shell => shell.use(visibleVoiceRooms),
    rooms => rooms.find(one => one.channelId === channelId),
  );
  const { userId } = useShell();
  // The backend may still, or already, count the person among those inside.
  const participants = room?.participants.filter(({ identity }) => identity !== userId) ?? [];
  const participantCount = room ? room.participantCount - (room.participants.length - participants.length) : 0;
  const isKnown = useIsRoomKnown(channelId);
  if (!participantCount) {
    // Whoever may not come in isn't told who is there, and doesn't read that nobody is.
    return <VoiceWelcomeTile community={community} isEmpty={isKnown && !entrance.barrier} {...entrance} />;
  }
  const named = participants.slice(0, participants.length > mostNames ? 2 : mostNames).map(({ name }) => name);
  const others = participantCount - named.length;
  const names = new Intl.ListFormat(getUiLanguageTag(locale)).format(
    others > 0 ? [...named, texts.more(others)] : named,
  );
  return (
    <section className="voice-lobby" aria-label={t('room.people')}>
      <Table people={participants} />
      <strong>{t(entrance.isLost ? 'room.lost' : 'room.notInYet')}</strong>
      <p>{named.length ? t('room.hereNow', { names }) : t('room.count', { count: participantCount })}</p>
      <JoinButton community={community} {...entrance} />
    </section>
  );
}

import { JoinCommunityButton } from '#communities/membership/JoinCommunityButton.tsx';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { LeavingHint } from '../../rooms/LeavingHint.tsx';
import type { LobbyEntrance } from '../lobbyEntrance.ts';

interface JoinButtonProps extends LobbyEntrance {
  community: WorkspaceCommunity;
  /** To those who haven't been in yet. */
  says?: 'room.join' | 'room.joinRoom';
}

/** In place of a button that would lead nowhere stands the reason, for visitors with the way into the community. */
export function JoinButton({ community, barrier, isEntering, isLost, onJoin, says = 'room.join' }: JoinButtonProps) {
  const { t } = useTranslation('voice');
  if (barrier) {
    return (
      <>
        <p>{barrier}</p>
        <JoinCommunityButton community={community} />
      </>
    );
  }
  return (
    <>
      {!isEntering && <LeavingHint />}
      <Button kind="primary" size="l" icon="voice" busy={isEntering} onClick={onJoin}>
        {isEntering ? t('room.joining') : t(isLost ? 'panel.rejoin' : says)}
      </Button>
    </>
  );
}

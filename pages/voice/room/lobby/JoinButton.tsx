import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { LeavingHint } from '../../rooms/LeavingHint.tsx';
import type { LobbyEntrance } from '../lobbyEntrance.ts';

/** In place of a button that would lead nowhere stands the reason. */
export function JoinButton({ barrier, isEntering, isLost, onJoin }: LobbyEntrance) {
  const { t } = useTranslation('voice');
  if (barrier) return <p>{barrier}</p>;
  return (
    <>
      {!isEntering && <LeavingHint />}
      <Button kind="primary" size="l" icon="voice" busy={isEntering} onClick={onJoin}>
        {isEntering ? t('room.joining') : t(isLost ? 'panel.rejoin' : 'room.join')}
      </Button>
    </>
  );
}

import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Dock } from '#ui/stage/Dock.tsx';
import type { LobbyEntrance } from '../lobbyEntrance.ts';

/** Where the controls will be. */
export function WaitingDock({ id, barrier, isEntering, isLost, onJoin }: LobbyEntrance & { id: string }) {
  const { t } = useTranslation('voice');
  const outside = t(isLost ? 'room.lost' : 'room.notInYet');
  return (
    <Dock
      id={id}
      className="voice-dock-waiting"
      label={t('room.controls')}
      start={isEntering ? t('room.joining') : outside}
      end={
        !barrier && (
          <Button icon="voice" busy={isEntering} onClick={onJoin}>
            {t(isLost ? 'panel.rejoin' : 'room.joinRoom')}
          </Button>
        )
      }
    >
      {null}
    </Dock>
  );
}

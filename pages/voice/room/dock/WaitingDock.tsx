import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Dock } from '#ui/stage/Dock.tsx';
import type { LobbyEntrance } from '../lobbyEntrance.ts';

/** Where the controls will be. */
export function WaitingDock({ barrier, isEntering, onJoin }: LobbyEntrance) {
  const { t } = useTranslation('voice');
  return (
    <Dock
      className="voice-dock-waiting"
      label={t('room.controls')}
      start={t(isEntering ? 'room.joining' : 'room.notInYet')}
      end={
        !barrier && (
          <Button icon="voice" busy={isEntering} onClick={onJoin}>
            {t('room.joinRoom')}
          </Button>
        )
      }
    >
      {null}
    </Dock>
  );
}

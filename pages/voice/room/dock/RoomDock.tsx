import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Dock, DockButton } from '#ui/stage/Dock.tsx';
import { roomControls } from '../../rooms/roomControls.ts';
import { voiceSession } from '../../session/voiceSession.ts';
import { RoomClock } from './RoomClock.tsx';

/** What people do while they are in the room. */
export function RoomDock() {
  const { use, overlays } = useShell();
  const { t } = useTranslation('voice');
  const { t: tCommon } = useTranslation('common');
  const { muted, deafened, canSpeak } = useShellValue(
    shell => shell.use(voiceSession),
    ({ muted, deafened, canSpeak }) => ({ muted, deafened, canSpeak }),
  );
  const controls = use(roomControls);
  return (
    <Dock
      label={t('room.controls')}
      start={<RoomClock />}
      end={
        <Button kind="danger" icon="phoneOff" aria-label={t('bar.leave')} onClick={controls.leave}>
          {t('room.leave')}
        </Button>
      }
    >
      <DockButton
        icon={muted ? 'micOff' : 'microphone'}
        label={tCommon(muted ? 'action.unmute' : 'action.mute')}
        aria-label={t(muted ? 'bar.unmute' : 'bar.mute')}
        aria-pressed={muted}
        state={muted ? 'off' : undefined}
        // Whoever may no longer speak can still switch off.
        disabled={!canSpeak && muted}
        onClick={controls.toggleMute}
      />
      <DockButton
        icon={deafened ? 'volumeOff' : 'headphones'}
        label={t('room.sound')}
        aria-label={t(deafened ? 'bar.undeafen' : 'bar.deafen')}
        aria-pressed={deafened}
        state={deafened ? 'off' : undefined}
        onClick={controls.toggleDeafen}
      />
      <DockButton
        icon="settings"
        label={tCommon('communityAdmin.settings')}
        onClick={() => overlays.openSettings('Voice & Video')}
      />
    </Dock>
  );
}

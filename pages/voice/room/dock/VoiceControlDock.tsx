import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Dock, DockButton } from '#ui/stage/Dock.tsx';
import { useInviting } from '../../inviting/useInviting.ts';
import { RoomClock } from '../../rooms/RoomClock.tsx';
import { roomControls } from '../../rooms/roomControls.ts';
import { useOwnShare } from '../../rooms/useOwnShare.ts';
import { useRoomState } from '../../rooms/useRoomState.ts';
import { voiceSession } from '../../session/voiceSession.ts';
import { ReactionButton } from '../../signals/ReactionButton.tsx';
import { voiceRoomSignals } from '../../signals/voiceRoomSignals.ts';
import { dockTools } from '../dockTools.ts';
import { MicrophoneMenu } from './MicrophoneMenu.tsx';

/** What people do while they are in the room. */
export function VoiceControlDock({ id }: { id: string }) {
  const { use, overlays, userId } = useShell();
  const { t } = useTranslation('voice');
  const { muted, deafened, canSpeak, canUseCamera, cameraEnabled } = useRoomState();
  const invite = useInviting();
  const hasHand = useShellValue(
    shell => shell.use(voiceRoomSignals),
    ({ hands }) => hands.includes(use(voiceSession).service?.getLocalParticipantIdentity() ?? userId),
  );
  const { isSharing, canShare } = useOwnShare();
  const controls = use(roomControls);

  async function toggleHand() {
    const answer = await use(voiceRoomSignals).toggleHand();
    if (!answer.ok) pushFailure(answer.error);
  }
  return (
    <Dock
      id={id}
      label={t('room.controls')}
      start={<RoomClock />}
      end={
        <Button kind="danger" icon="phoneOff" aria-label={t('bar.leave')} onClick={controls.leave}>
          {t('room.leave')}
        </Button>
      }
    >
      <div className="ui-dock-split">
        <DockButton
          icon={muted ? 'micOff' : 'microphone'}
          label={t(muted ? 'room.unmute' : 'room.mute')}
          aria-label={t(muted ? 'bar.unmute' : 'bar.mute')}
          state={muted ? 'off' : undefined}
          // Whoever may no longer speak can still switch off.
          aria-disabled={!canSpeak && muted}
          onClick={controls.toggleMute}
        />
        {canSpeak && <MicrophoneMenu />}
      </div>
      <DockButton
        icon={deafened ? 'volumeOff' : 'headphones'}
        label={t('room.sound')}
        aria-label={t(deafened ? 'bar.undeafen' : 'bar.deafen')}
        state={deafened ? 'off' : undefined}
        onClick={controls.toggleDeafen}
      />
      {canUseCamera && (
        <DockButton
          icon="camera"
          label={t('room.camera')}
          aria-label={t(cameraEnabled ? 'bar.cameraOff' : 'bar.cameraOn')}
          state={cameraEnabled ? 'on' : undefined}
          onClick={controls.toggleCamera}
        />
      )}
      {canShare && (
        <DockButton
          icon="screen"
          label={t('room.share')}
          aria-label={t(isSharing ? 'room.stopSharing' : 'bar.shareScreen')}
          state={isSharing ? 'on' : undefined}
          onClick={controls.toggleSharing}
        />
      )}
      <SlotPlace slot={dockTools} props={{}} broken={null} />
      <DockButton
        icon="hand"
        label={t('room.hand')}
        aria-label={t(hasHand ? 'room.lowerHand' : 'room.raiseHand')}
        state={hasHand ? 'on' : undefined}
        onClick={() => void toggleHand()}
      />
      <ReactionButton onReact={use(voiceRoomSignals).sendReaction} />
      <DockButton icon="userPlus" label={t('room.invite')} aria-label={t('invite.title')} onClick={invite} />
      <DockButton icon="settings" label={t('room.settings')} onClick={() => overlays.openSettings('Voice & Video')} />
    </Dock>
  );
}

import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Dock, DockButton } from '#ui/stage/Dock.tsx';
import { RoomClock } from '#voice/rooms/RoomClock.tsx';
import { ReactionButton } from '#voice/signals/ReactionButton.tsx';
import { meetingSession } from '../session/meetingSession.ts';
import { CameraMenu, MicrophoneMenu } from './DeviceMenus.tsx';
import { MoreMenu } from './MoreMenu.tsx';
import { meetingControlService } from './meetingControlService.ts';
import { NoiseButton } from './NoiseButton.tsx';
import { ownHand } from './ownHand.ts';
import { ShareButton } from './ShareButton.tsx';
import './MeetingControlDock.css';

interface MeetingDockProps {
  onLeave: () => void;
}

/** What people do with themselves while they are in a meeting. */
export function MeetingControlDock({ onLeave }: MeetingDockProps) {
  const { t } = useTranslation('meetings');
  const { t: tVoice } = useTranslation('voice');
  const actions = useShell().use(meetingControlService);
  const { muted, cameraEnabled, capabilities } = useShellValue(
    shell => shell.use(meetingSession),
    ({ muted, cameraEnabled, capabilities }) => ({ muted, cameraEnabled, capabilities }),
  );
  const { isUp: isHandUp, asksToSpeak } = useShellValue(
    shell => shell.use(ownHand),
    ({ isUp, asksToSpeak }) => ({ isUp, asksToSpeak }),
  );
  const { canPublishAudio, canPublishVideo, canReact, canRaiseHand } = capabilities;
  const handName = asksToSpeak
    ? t(isHandUp ? 'stage.withdraw' : 'stage.askToSpeak')
    : tVoice(isHandUp ? 'room.lowerHand' : 'room.raiseHand');
  return (
    <Dock
      id="meeting-control-dock"
      label={t('dock.controls')}
      start={<RoomClock />}
      end={
        <Button
          kind="danger"
          icon="phoneOff"
          aria-label={tVoice('connectedMeeting.leave')}
          aria-keyshortcuts="Control+Shift+L"
          data-meeting-shortcut-action="leave"
          onClick={onLeave}
        >
          {tVoice('room.leave')}
        </Button>
      }
    >
      <div className="ui-dock-split">
        <DockButton
          icon={muted ? 'micOff' : 'microphone'}
          label={tVoice(muted ? 'room.unmute' : 'room.mute')}
          aria-label={tVoice(muted ? 'bar.unmute' : 'bar.mute')}
          aria-keyshortcuts="M"
          data-meeting-shortcut-action="microphone"
          state={muted && canPublishAudio ? 'off' : undefined}
          {...(!canPublishAudio && muted && explainDenial(tVoice('device.microphoneRoleDenied')))}
          onClick={actions.toggleMicrophone}
        />
        {canPublishAudio && <MicrophoneMenu />}
      </div>
      <div className="ui-dock-split">
        <DockButton
          icon="camera"
          label={tVoice('room.camera')}
          aria-label={tVoice(cameraEnabled ? 'bar.cameraOff' : 'bar.cameraOn')}
          aria-keyshortcuts="V"
          data-meeting-shortcut-action="camera"
          state={cameraEnabled ? 'on' : undefined}
          {...(!canPublishVideo && !cameraEnabled && explainDenial(tVoice('device.cameraRoleDenied')))}
          onClick={actions.toggleCamera}
        />
        {canPublishVideo && <CameraMenu />}
      </div>
      <ShareButton />
      <NoiseButton disabled={!canPublishAudio} />
      <ReactionButton disabled={!canReact} onReact={actions.sendReaction} />
      <DockButton
        icon="hand"
        label={tVoice('room.hand')}
        aria-label={handName}
        aria-keyshortcuts="H"
        data-meeting-shortcut-action="hand"
        state={isHandUp ? 'on' : undefined}
        disabled={!canRaiseHand}
        onClick={actions.toggleHand}
      />
      <MoreMenu />
    </Dock>
  );
}

/** Whoever may not do something still reads why. */
const explainDenial = (reason: string) => ({
  'aria-disabled': true,
  'aria-description': reason,
  'data-tooltip': reason,
});

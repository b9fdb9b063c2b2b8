/*
 * Reads the state of the room, the own share and the open place, and renders from them the way
 * back, a line of status and the controls. Without a room it renders nothing. A meeting with a
 * screen of its own and a room in a channel use the same bar, but differ in labels and in what the
 * button for sharing does. The presses go to `roomControls` and `returnToRoom`, so the bar holds
 * no state itself.
 */
import { useEffect } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import { findRoomScreen, returnToRoom } from '../rooms/returnToRoom.ts';
import { roomControls } from '../rooms/roomControls.ts';
import { roomMarks } from '../rooms/roomMarks.ts';
import { useOwnShare } from '../rooms/useOwnShare.ts';
import { useRoomState } from '../rooms/useRoomState.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { NoiseShieldCompactStatus } from './NoiseShieldCompactStatus.tsx';
import { RoomPeek } from './RoomPeek.tsx';
import { TalkerMark } from './TalkerMark.tsx';
import './VoiceConnectionBar.css';

/**
 * The keys tell whether the person is deafened now, the values name what a press would do. So 'on'
 * leads to the words for hearing again.
 */
const soundNames = {
  room: { on: 'bar.undeafen', off: 'bar.deafen' },
  meeting: { on: 'connectedMeeting.resumeAudio', off: 'connectedMeeting.disableAudio' },
} as const;

/** The room that the person is in, at hand while they look at something else. In the compact sidebar there is room for icons only. */
export function VoiceConnectionBar({ compact = false }: { compact?: boolean }) {
  const shell = useShell();
  const { t } = useTranslation('voice');
  const state = useRoomState();
  const { roomContext: room, muted, deafened, canSpeak, canUseCamera, cameraEnabled } = state;
  const { isSharing, canShare } = useOwnShare();
  // Takes a flag and a number out of the session, as the bar needs neither the tracks nor the
  // people.
  const { hasScreen, watching } = useShellValue(
    one => one.use(voiceSession),
    ({ screenShares, watchers }) => ({ hasScreen: screenShares.length > 0, watching: watchers.length }),
  );
  const isInCommunity = useStoreValue(shell.navigation, ({ view }) => view === 'community');
  const openChannelId = useStoreValue(shell.use(communityStore).selection, ({ channel }) => channel.id);
  // The effect depends on this flag and not on the room. A new object for the same room would
  // otherwise run the cleanup and look after the focus though nobody has left.
  const hasRoom = room !== null;
  useEffect(() => {
    // Whoever has left the room here goes on in the page: the button has gone, and the focus with it.
    if (hasRoom) return () => takeLostFocus(document.getElementById('zuvan-main-content'));
  }, [hasRoom]);
  // Has to stay below the hooks, which React needs in the same order in each render, with or
  // without a room.
  if (!room) return null;
  // The fallbacks stand in for a name that is undefined.
  const { channelName = t('bar.channelFallback'), communityName: community = t('bar.communityFallback') } = room;
  const controls = shell.use(roomControls);
  const screen = findRoomScreen(shell);
  // Spread over the wide button, while the compact one takes the label and the press one by one.
  // Both layouts thus lead back in the same way.
  const back = {
    'aria-label': screen
      ? t('connectedMeeting.returnTo', { room: channelName })
      : t('bar.openAria', { channel: channelName }),
    onClick: () => returnToRoom(shell, room),
  };
  // With the channel of the room open in the community view, the picture and the marks would show
  // a second time what the page shows, so both are left out. A meeting never counts as seen here.
  const isSeen = !screen && isInCommunity && openChannelId === room.channelId;
  // The first match wins, so the order is a ranking. Trouble with the connection comes before
  // everything else. In a meeting the line stays the same while sharing, and who shares a screen
  // elsewhere reads that and not the number of watchers.
  function describe() {
    if (state.isReturning) return t('bar.reconnecting');
    if (state.isEntering) return t('room.joining');
    if (screen) return `${t('connectedMeeting.connected')} · ${community}`;
    if (isSharing) return t('bar.screenSharing');
    // They hear what is said, and are none of those in the room.
    return watching ? t('room.watching', { count: watching }) : t('bar.connected', { community });
  }
  // The microphone gets `aria-disabled` and not `disabled`, so a press by somebody who may not
  // speak still reaches `toggleMute`. In a meeting the button for the screen just leads back, also
  // when somebody else shares. In a channel it starts or stops the person's own share. The choice
  // of noise protection needs the right to speak, and the camera button needs the right to use
  // one.
  return (
    <section
      className="voice-bar"
      data-compact={compact || undefined}
      data-meeting={screen !== undefined || undefined}
      aria-label={t(screen ? 'connectedMeeting.controls' : 'bar.aria')}
    >
      {!compact && !isSeen && <RoomPeek screenOnly={screen !== undefined} onOpen={back.onClick} />}
      {compact ? (
        <IconButton icon="voice" label={back['aria-label']} filled onClick={back.onClick} />
      ) : (
        <button type="button" className="voice-bar-room" {...back}>
          <TalkerMark />
          <span>
            <strong>{channelName}</strong>
            <small>{describe()}</small>
          </span>
        </button>
      )}
      {!isSeen && <SlotPlace slot={roomMarks} props={{ channelId: room.channelId, compact }} />}
      <div>
        <IconButton
          icon={muted ? 'micOff' : 'microphone'}
          label={t(muted ? 'bar.unmute' : 'bar.mute')}
          on={muted}
          aria-disabled={!canSpeak && muted}
          onClick={controls.toggleMute}
        />
        <IconButton
          icon={deafened ? 'volumeOff' : 'headphones'}
          label={t(soundNames[screen ? 'meeting' : 'room'][deafened ? 'on' : 'off'])}
          on={deafened}
          onClick={controls.toggleDeafen}
        />
        {canUseCamera && (
          <IconButton
            icon="camera"
            className="voice-bar-sends"
            label={t(cameraEnabled ? 'bar.cameraOff' : 'bar.cameraOn')}
            on={cameraEnabled}
            onClick={controls.toggleCamera}
          />
        )}
        {canSpeak && <NoiseShieldCompactStatus />}
        {screen && (canShare || hasScreen) && (
          // Only in the meeting itself people see whose turn it is to show something.
          <IconButton
            icon="screen"
            className="voice-bar-sends"
            label={t(hasScreen ? 'connectedMeeting.returnToShare' : 'bar.manageScreenShare')}
            on={isSharing}
            onClick={back.onClick}
          />
        )}
        {!screen && canShare && (
          <IconButton
            icon="screen"
            className="voice-bar-sends"
            label={t(isSharing ? 'room.stopSharing' : 'bar.shareScreen')}
            on={isSharing}
            onClick={controls.toggleSharing}
          />
        )}
        <IconButton
          icon="phoneOff"
          className="voice-bar-leave"
          label={t(screen ? 'connectedMeeting.leave' : 'bar.leave')}
          onClick={controls.leave}
        />
      </div>
    </section>
  );
}

/*
 * Puts together the picture, the camera, notices, marks and the control bar for one stream. The
 * phase in `watch` decides which of them appear, and StreamPicture reports back whether the video
 * plays, which in turn frees the sound hint and picture-in-picture. Keys and buttons are given the
 * same handlers, so both ways do the same. The section itself is what goes full screen, so
 * everything within it, children included, stays visible there.
 */
import { type ReactNode, useRef, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { CameraPicture } from '#voice/pictures/CameraPicture.tsx';
import { isToldRecorded, recordedStreams } from '../../recording/recordedStreams.ts';
import { LiveTime } from '../../shares/LiveTime.tsx';
import type { LiveShareSession } from '../../shares/liveShare.ts';
import { formatLiveViewerCount, liveBroadcasterName, liveTitle } from '../../texts/broadcastLabels.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import type { LiveWatchPhase } from '../liveWatchModel.ts';
import type { LiveWatch } from '../parts/watchFacts.ts';
import { LiveWatchControls } from './LiveWatchControls.tsx';
import { PlayerNotice } from './PlayerNotice.tsx';
import { StreamPicture } from './StreamPicture.tsx';
import { StreamPoster } from './StreamPoster.tsx';
import { reportStream } from './streamActions.ts';
import type { ChatPanel } from './useChatPanel.ts';
import { useFullScreen } from './useFullScreen.ts';
import { useResting } from './useResting.ts';
import { useWatchKeys } from './useWatchKeys.ts';
import type { WatchSound } from './useWatchSound.ts';
import './LiveWatchPlayer.css';

interface LiveWatchPlayerProps {
  watch: LiveWatch;
  sound: WatchSound;
  chat: ChatPanel;
  onLeave(): void;
  /** Lies on the picture, over all that is there. */
  children?: ReactNode;
}

/** The picture of a stream with what one can do about it. The sound comes from the room. */
export function LiveWatchPlayer({ watch, sound, chat, onLeave, children }: LiveWatchPlayerProps) {
  const { session, phase, screen, camera } = watch;
  const shell = useShell();
  const { t } = liveNowText.useTexts();
  const { t: tLive } = useTranslation('live');
  // Names the player even before the session is known.
  const title = session ? liveTitle(session, t) : t('title');
  // The broadcaster gets no sound controls, no report and no leave button here.
  const isOwn = session?.broadcasterUserId === shell.userId;
  // Serves twice: as the element that goes full screen and as the place where the video is looked
  // for.
  const frame = useRef<HTMLElement>(null);
  // Set by StreamPicture. Until it is true, the plate that offers to turn the sound on stays away,
  // as there is no picture yet to hear.
  const [isPlaying, setPlaying] = useState(false);
  const { isResting, onPointerMove } = useResting();
  // The callback is for a browser that refuses; the person then reads why nothing happened.
  const fullScreen = useFullScreen(frame, () => pushToast(t('watch.fullscreenUnavailable'), 'info'));
  // A lost connection or a missing track doesn't end the visit, so the controls and keys stay in
  // these phases too. In any other phase the bar is gone.
  const isThere = phase === 'live' || phase === 'reconnecting' || phase === 'track_unavailable';
  // Each key keeps to the rule of its button: no m for the broadcaster, no f where full screen
  // isn't possible, and no c in full screen, where the chat button is hidden as well.
  useWatchKeys({
    m: isThere && !isOwn ? sound.toggle : undefined,
    f: isThere && document.fullscreenEnabled ? fullScreen.toggle : undefined,
    c: fullScreen.isFull ? undefined : chat.toggle,
  });

  function togglePictureInPicture() {
    // Takes the first video in document order. The stream's picture stands before the camera, so
    // the camera isn't taken in its stead while the stream has a video.
    const video = frame.current?.querySelector('video');
    // If anything on the page is already in picture-in-picture, that is closed, whether or not it
    // came from this player. With no video to be found, `done` is undefined and nothing happens.
    const done = document.pictureInPictureElement ? document.exitPictureInPicture() : video?.requestPictureInPicture();
    // Browsers may refuse the request, for instance without a recent click, and the promise then
    // rejects. Caught here, it becomes a notice instead of an unhandled rejection.
    done?.catch(() => pushToast(t('watch.pipUnavailable'), 'info'));
  }
  return (
    <section
      ref={frame}
      className="live-player"
      aria-label={title}
      data-resting={isResting || undefined}
      data-is-own={isOwn || undefined}
      onPointerMove={onPointerMove}
    >
      {screen ? (
        <StreamPicture shareId={screen.id} label={tLive('player.videoAria', { title })} onPlaying={setPlaying} />
      ) : (
        // Who stops showing something wants nobody to go on seeing it.
        <StreamPoster session={phase === 'track_unavailable' ? null : session} />
      )}
      {camera && phase === 'live' && (
        <div className="live-player-camera">
          <CameraPicture stream={camera.stream} label={t('surface.broadcasterCamera')} />
        </div>
      )}
      <PlayerNotice phase={phase} isPlaying={isPlaying} />
      {phase === 'live' && isPlaying && !isOwn && !sound.wasHeard && (
        <button type="button" className="live-plate live-player-sound" onClick={sound.toggle}>
          <Icon name="volumeOff" size={20} filled />
          {t('watch.soundOff')} · <b>{t('watch.turnSoundOn')}</b>
        </button>
      )}
      {session && <Marks session={session} phase={phase} isSentPoorly={watch.isSentPoorly === true} />}
      {isThere && (
        <LiveWatchControls
          chat={chat}
          onLeave={isOwn ? undefined : onLeave}
          sound={isOwn ? undefined : sound}
          onReport={session && !isOwn ? () => reportStream(shell, session.id) : undefined}
          isFullScreen={fullScreen.isFull}
          onFullScreen={document.fullscreenEnabled ? fullScreen.toggle : undefined}
          onPictureInPicture={isPlaying && document.pictureInPictureEnabled ? togglePictureInPicture : undefined}
        />
      )}
      {children}
    </section>
  );
}

interface MarksProps {
  session: LiveShareSession;
  phase: LiveWatchPhase;
  /**
   * Optional in LiveWatch; the player turns undefined into false before it gets here.
   */
  isSentPoorly: boolean;
}

/**
 * The plates on the picture: live or reconnecting, recorded, viewers, running time and a poor
 * connection. They need a session but not a certain phase, so they can stand there while the
 * control bar doesn't.
 */
function Marks({ session, phase, isSentPoorly }: MarksProps) {
  const { t, locale } = liveNowText.useTexts();
  const { t: tLive } = useTranslation('live');
  const { t: tVoice } = useTranslation('voice');
  // Subscribed to, so the recording plate can appear or go in the middle of a stream.
  const recorded = useStoreValue(useShell().use(recordedStreams));
  // Holds two forms of the count, a visible one and one for screen readers. When it is empty, the
  // plate with the eye is left out.
  const viewers = formatLiveViewerCount(session.viewerCount, locale);
  return (
    <p className="live-player-marks">
      <span className="live-plate" data-live>
        {phase === 'reconnecting' ? t('connection.reconnecting') : t('card.live')}
      </span>
      {isToldRecorded(recorded, session) && <span className="live-plate">{tLive('own.recorded')}</span>}
      {viewers && (
        <span className="live-plate" role="img" aria-label={viewers.accessible}>
          <Icon name="eye" size={15} />
          {viewers.visible}
        </span>
      )}
      <span className="live-plate">
        <LiveTime share={session} />
      </span>
      {isSentPoorly && (
        <span className="live-plate" role="status">
          <Icon name="wifiOff" size={15} />
          {tVoice('call.poor', { name: liveBroadcasterName(session) })}
        </span>
      )}
    </p>
  );
}

import { type RefObject, type SyntheticEvent, useState } from 'react';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { ClipStateNotice } from '../../clips/ClipNotices.tsx';
import { ClipVideo } from '../../clips/ClipVideo.tsx';
import { isPlayableClipState, safeThumbnailUrl } from '../../clips/clipMedia.ts';
import type { ClipEventKind, ClipItem } from '../../clips/clipRecords.ts';
import { clipsService } from '../../clips/clipsService.ts';
import { clipScreensText } from '../../texts/clipScreensText.ts';
import { ClipDetails, type ClipDetailsProps } from './ClipDetails.tsx';
import './ClipStage.css';

interface ClipStageProps extends ClipDetailsProps {
  video: RefObject<HTMLVideoElement | null>;
  /** Whether its film is wanted: it is on the screen, and the person stays with it. */
  isShown: boolean;
  muted: boolean;
  onMutedChange: (muted: boolean) => void;
  onJoinLive: (clip: ClipItem) => void;
  onEvent: (kind: ClipEventKind) => void;
}

/** One clip in its own shape, as large as the pane allows. Below a wide one there is room for its words. */
export function ClipStage({
  video,
  item,
  isShown,
  muted,
  onMutedChange,
  onJoinLive,
  onEvent,
  ...details
}: ClipStageProps) {
  const { t } = clipScreensText.useTexts();
  const [isPlaying, setPlaying] = useState(false);
  const thumbnail = safeThumbnailUrl(item.thumbnailUrl);

  if (!isPlayableClipState(item.state)) {
    return (
      <div className="clips-frame" data-state="closed">
        <ClipStateNotice state={item.state} />
      </div>
    );
  }
  return (
    <div
      className="clips-frame"
      data-wide={item.orientation === '16:9'}
      data-playing={isPlaying}
      onTimeUpdateCapture={showProgress}
    >
      {thumbnail && <PageImage src={thumbnail} alt="" />}
      {isShown && (
        <ClipVideo
          ref={video}
          item={item}
          resolvePlayback={clipsService.playback}
          canPlay={({ id }, signal) => clipsService.canPlay(id, 'clip', signal)}
          onEvent={onEvent}
          onPlayingChange={setPlaying}
          autoPlay
          muted={muted}
          showUnavailable
          visible
        />
      )}
      <button
        type="button"
        className="clips-toggle"
        aria-label={t(isPlaying ? 'viewer.pause' : 'viewer.play')}
        onClick={() => togglePlaying(video.current)}
      >
        <Icon name={isPlaying ? 'pause' : 'playTriangle'} size={28} filled />
      </button>
      <div className="clips-marks">
        {item.currentLiveSessionId && (
          <button type="button" className="clips-join" onClick={() => onJoinLive(item)}>
            {t('viewer.joinLive')}
          </button>
        )}
        <IconButton
          icon={muted ? 'volumeOff' : 'volume'}
          filled
          label={t(muted ? 'viewer.unmute' : 'viewer.mute')}
          onClick={() => onMutedChange(!muted)}
        />
      </div>
      <ClipDetails {...details} item={item} />
      <i className="clips-progress" />
    </div>
  );
}

export function togglePlaying(video: HTMLVideoElement | null): void {
  // Refused, it stays paused, and the button goes on offering it.
  if (video?.paused) video.play().catch(() => undefined);
  else video?.pause();
}

/** Runs several times a second: only the style changes. */
function showProgress({ currentTarget, target }: SyntheticEvent<HTMLElement>): void {
  const { currentTime, duration } = target as HTMLVideoElement;
  currentTarget.style.setProperty('--clips-played', `${duration ? currentTime / duration : 0}`);
}

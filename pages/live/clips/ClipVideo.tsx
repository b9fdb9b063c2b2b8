import { type Ref, type SyntheticEvent, useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { useStillness } from '#shell/device/useStillness.ts';
import { PageVideo } from '#ui/media/PageMedia.tsx';
import { clipsText } from '../texts/clipsText.ts';
import { safeThumbnailUrl } from './clipMedia.ts';
import type { ClipEventKind, ClipItem, ClipMedia } from './clipRecords.ts';
import { createWatchTime } from './parts/watchTime.ts';
import { useClipPlayback } from './useClipPlayback.ts';

export interface ClipVideoProps {
  /** Give its id as the key too. */
  item: ClipItem;
  ref?: Ref<HTMLVideoElement | null>;
  resolvePlayback: (clip: ClipItem, signal: AbortSignal) => Promise<ClipMedia | null>;
  canPlay?: ((clip: ClipItem, signal: AbortSignal) => Promise<boolean>) | undefined;
  onEvent: (kind: ClipEventKind) => void;
  onPlayingChange?: ((isPlaying: boolean) => void) | undefined;
  autoPlay?: boolean;
  muted?: boolean;
  /** Says so when there is no film. Where a picture lies below, that is enough. */
  showUnavailable?: boolean;
  visible: boolean;
}

/** The film of a clip. It tells how much of it was really watched. */
export function ClipVideo({
  item,
  ref,
  resolvePlayback,
  canPlay,
  onEvent,
  onPlayingChange,
  autoPlay = false,
  muted = false,
  showUnavailable = false,
  visible,
}: ClipVideoProps) {
  const { t, locale } = clipsText.useTexts();
  const video = useRef<HTMLVideoElement>(null);
  const isStill = useStillness();
  const [brokenUrl, setBrokenUrl] = useState<string>();
  const [watchTime] = useState(() => createWatchTime(item.durationMs / 1000));
  const media = useClipPlayback(
    item.id,
    signal => resolvePlayback(item, signal),
    canPlay && (signal => canPlay(item, signal)),
  );
  const isMissing = media === null || (media !== undefined && media.url === brokenUrl);
  const url = isMissing ? undefined : media?.url;
  useImperativeHandle<HTMLVideoElement | null, HTMLVideoElement | null>(ref, () => video.current);

  const tellPlaying = useEffectEvent((isPlaying: boolean) => onPlayingChange?.(isPlaying));
  useEffect(() => {
    if (isMissing) tellPlaying(false);
  }, [isMissing]);
  useEffect(() => {
    const film = video.current;
    if (!film || !url) return;
    if (!visible) film.pause();
    // Refused, it stands still, and whoever shows it offers a button.
    else if (autoPlay && !isStill) film.play()?.catch(() => undefined);
  }, [url, visible, autoPlay, isStill]);

  if (isMissing) return showUnavailable ? <p role="status">{t('notice.unavailable')}</p> : null;
  if (!media) return null;

  const follow = ({ currentTarget: film }: SyntheticEvent<HTMLVideoElement>) => {
    if (film.paused || film.seeking || !visible) return;
    watchTime.follow(film.currentTime, performance.now() / 1000);
    if (watchTime.isMeaningful()) onEvent('MEANINGFUL_WATCH');
  };
  const stop = () => {
    watchTime.rest();
    onPlayingChange?.(false);
  };
  return (
    <PageVideo
      ref={video}
      src={media.url}
      poster={safeThumbnailUrl(item.thumbnailUrl)}
      muted={muted}
      playsInline
      preload="metadata"
      aria-label={item.title}
      onError={() => setBrokenUrl(media.url)}
      onPlaying={event => {
        follow(event);
        onPlayingChange?.(true);
        onEvent('PLAY_STARTED');
      }}
      onTimeUpdate={follow}
      onSeeking={() => watchTime.rest()}
      onPause={stop}
      onEnded={() => {
        stop();
        if (watchTime.isMeaningful()) onEvent('COMPLETION');
      }}
    >
      {media.captionUrl && (
        <track
          default
          kind="captions"
          src={media.captionUrl}
          srcLang={media.captionLanguage ?? locale}
          label={t('captions')}
        />
      )}
    </PageVideo>
  );
}

import { type ReactNode, useState } from 'react';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { PageVideo } from '#ui/media/PageMedia.tsx';
import { writeDuration } from '#ui/media/writeDuration.ts';
import type { ClipMedia } from '../../clips/clipRecords.ts';
import { clipScreensText } from '../../texts/clipScreensText.ts';
import type { usePreviewPlayer } from './usePreviewPlayer.ts';
import './Preview.css';

interface PreviewProps {
  /** Undefined while it loads, null when there is none. */
  film: ClipMedia | null | undefined;
  player: ReturnType<typeof usePreviewPlayer>;
  /** Milliseconds of the recording. */
  playhead: number;
  aspect: number;
  /** The film itself knows its proportions best. */
  onAspect: (aspect: number) => void;
  /** The crop, which lies over the picture. */
  children: ReactNode;
}

const stage = 16 / 9;

export function Preview({ film, player, playhead, aspect, onAspect, children }: PreviewProps) {
  const { t, locale } = clipScreensText.useTexts();
  const [brokenUrl, setBrokenUrl] = useState<string>();
  const shown = film && film.url !== brokenUrl ? film : undefined;
  const isMissing = film === null || film?.url === brokenUrl;
  const size = { width: `${Math.min(1, aspect / stage) * 100}%`, height: `${Math.min(1, stage / aspect) * 100}%` };

  return (
    <div className="clips-preview">
      <div className="clips-preview-frame" style={size}>
        {shown && (
          <PageVideo
            ref={player.video}
            src={shown.url}
            preload="auto"
            playsInline
            aria-label={t('editor.preview')}
            onLoadedMetadata={({ currentTarget: { videoWidth, videoHeight }, currentTarget }) => {
              if (videoWidth && videoHeight) onAspect(videoWidth / videoHeight);
              currentTarget.currentTime = playhead / 1000;
            }}
            onTimeUpdate={player.followFilm}
            onPlay={() => player.setPlaying(true)}
            onPause={() => player.setPlaying(false)}
            onError={() => setBrokenUrl(shown.url)}
          >
            {shown.captionUrl && (
              <track default kind="captions" src={shown.captionUrl} srcLang={shown.captionLanguage ?? locale} />
            )}
          </PageVideo>
        )}
        {children}
      </div>
      {isMissing && <p role="status">{t('editor.noPreview')}</p>}
      {shown && (
        <div className="clips-preview-bar">
          <IconButton
            icon={player.isPlaying ? 'pause' : 'playTriangle'}
            filled
            label={t(player.isPlaying ? 'viewer.pause' : 'viewer.play')}
            onClick={player.toggle}
          />
          <time>{writeDuration(playhead / 1000)}</time>
        </div>
      )}
    </div>
  );
}

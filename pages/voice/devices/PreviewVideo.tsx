import { useEffect, useEffectEvent, useRef } from 'react';
import { attachPreviewStream, detachPreviewStream, type ShownPreview } from './previewStream.ts';
import './PreviewVideo.css';

interface PreviewVideoProps {
  stream: MediaStream;
  label: string;
  /** People know themselves from mirrors. */
  isMirrored?: boolean;
  onShown?: (preview: ShownPreview) => void;
  /** The capture runs, but there is no picture of it. */
  onFailed: () => void;
}

/** What a camera or a screen takes, for nobody but the person. The capture belongs to whoever opened it. */
export function PreviewVideo({ stream, label, isMirrored = false, onShown, onFailed }: PreviewVideoProps) {
  const video = useRef<HTMLVideoElement>(null);
  const tell = useEffectEvent((preview: ShownPreview | undefined) => (preview ? onShown?.(preview) : onFailed()));

  useEffect(() => {
    const element = video.current!;
    let isOver = false;
    attachPreviewStream(element, stream).then(
      preview => isOver || tell(preview),
      () => isOver || tell(undefined),
    );
    return () => {
      isOver = true;
      detachPreviewStream(element, stream);
    };
  }, [stream]);

  return (
    // biome-ignore lint/correctness/noRestrictedElements: a capture has no address that could be checked
    <video
      className="voice-preview"
      data-mirrored={isMirrored || undefined}
      ref={video}
      muted
      playsInline
      aria-label={label}
    />
  );
}

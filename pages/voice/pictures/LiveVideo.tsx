import { useEffect, useRef } from 'react';
import './LiveVideo.css';

interface LiveVideoProps {
  /** Puts the picture into the element; the answer takes it out again. It has to stay the same function. */
  attach(video: HTMLVideoElement): (() => void) | undefined;
  label: string;
  /** People know themselves from mirrors. */
  isMirrored?: boolean;
}

/** The picture of a camera or a screen. Its sound comes apart from it. */
export function LiveVideo({ attach, label, isMirrored }: LiveVideoProps) {
  const video = useRef<HTMLVideoElement>(null);
  useEffect(() => attach(video.current!), [attach]);
  return (
    // biome-ignore lint/correctness/noRestrictedElements: a stream has no address that would have to be checked
    <video
      ref={video}
      className="voice-live"
      aria-label={label}
      data-mirrored={isMirrored || undefined}
      autoPlay
      muted
      playsInline
    />
  );
}

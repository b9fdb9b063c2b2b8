import { useEffect, useRef } from 'react';

interface CallPictureProps {
  stream: MediaStream;
  name: string;
  isOwn: boolean;
}

/** One's own picture stands as in a mirror. */
export function CallPicture({ stream, name, isOwn }: CallPictureProps) {
  const video = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    const element = video.current!;
    element.srcObject = stream;
    return () => {
      element.srcObject = null;
    };
  }, [stream]);
  // biome-ignore lint/correctness/noRestrictedElements: it shows a live stream and loads nothing
  return <video ref={video} aria-label={name} data-own={isOwn} autoPlay muted playsInline />;
}

import { useEffect, useRef } from 'react';

interface CallPictureProps {
  stream: MediaStream;
  name: string;
}

/** What the other shows of themselves, beside other screens. */
export function CallPicture({ stream, name }: CallPictureProps) {
  const video = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    const element = video.current!;
    element.srcObject = stream;
    return () => {
      element.srcObject = null;
    };
  }, [stream]);
  // biome-ignore lint/correctness/noRestrictedElements: it shows a live stream and loads nothing
  return <video ref={video} aria-label={name} autoPlay muted playsInline />;
}

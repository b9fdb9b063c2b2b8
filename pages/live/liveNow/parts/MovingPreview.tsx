import { useEffect, useRef, useState } from 'react';
import { PageVideo } from '#ui/media/PageMedia.tsx';

/** The stream as it moves, silently, over its cover. That stays where the film can't be had. */
export function MovingPreview({ url }: { url: string }) {
  const film = useRef<HTMLVideoElement>(null);
  const [isBroken, setBroken] = useState(false);
  useEffect(() => {
    const follow = () => {
      if (document.hidden) film.current?.pause();
      // Refused, the cover says enough.
      else film.current?.play().catch(() => undefined);
    };
    document.addEventListener('visibilitychange', follow);
    return () => document.removeEventListener('visibilitychange', follow);
  }, []);
  if (isBroken) return null;
  return (
    <PageVideo
      ref={film}
      src={url}
      muted
      loop
      autoPlay
      playsInline
      aria-hidden="true"
      onError={() => setBroken(true)}
    />
  );
}

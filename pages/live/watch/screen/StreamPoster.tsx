import { useRef } from 'react';
import { useLivePreviews } from '#feed/liveNow/useLivePreviews.ts';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { homeShares } from '../../shares/homeShares.ts';
import type { LiveShareSession } from '../../shares/liveShare.ts';

/** Stands where the picture will be: what the stream looked like a moment ago. */
export function StreamPoster({ session }: { session: LiveShareSession | null }) {
  const place = useRef<HTMLDivElement>(null);
  const frames = useLivePreviews(homeShares, place, session ? [session] : []);
  const frame = session && frames.get(session.id)?.url;
  return (
    <div ref={place} className="live-player-poster">
      {frame && <PageImage src={frame} alt="" />}
    </div>
  );
}

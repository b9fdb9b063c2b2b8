import { useEffect, useState } from 'react';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { InStreamAdOverlay } from './InStreamAdOverlay.tsx';
import { viewerAds } from './viewerAds.ts';

interface ViewerInStreamAdProps {
  /** Another one needs a component of its own. */
  sessionId: string;
  /** Another number means that a break may have begun or ended. */
  revision: number;
  /** Tells whether the picture is covered. */
  onCover(isCovered: boolean): void;
}

/** The ad break of a stream, while there is one for this viewer. */
export function ViewerInStreamAd({ sessionId, revision, onCover }: ViewerInStreamAdProps) {
  const { use } = useShell();
  const [ads] = useState(() => use(viewerAds)(sessionId));
  useEffect(() => ads.follow(), [ads]);
  useReloadAfter(revision, ads.reload);
  const ad = useStoreValue(ads);
  const isCovered = ad !== null;
  useEffect(() => {
    onCover(isCovered);
    return () => onCover(false);
  }, [isCovered, onCover]);
  return (
    ad && (
      <InStreamAdOverlay
        key={ad.id}
        ad={ad}
        onPlaying={ads.reportImpression}
        onEnd={ads.reportTerminal}
        onError={ads.dismiss}
      />
    )
  );
}

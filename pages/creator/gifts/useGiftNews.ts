import { useEffect } from 'react';
import { liveScreenShareService } from '#live/shares/liveScreenShareService.ts';

/** Tells when somebody gives something in a stream, or its creator does something about it. */
export function useGiftNews(sessionId: string | undefined, onChange: () => void): void {
  useEffect(
    () =>
      sessionId === undefined
        ? undefined
        : liveScreenShareService.subscribeToLiveShareSession(sessionId, { onGiftChange: onChange }),
    [sessionId, onChange],
  );
}

import { useEffect, useEffectEvent } from 'react';

const created = 'zuvan:profile-clips-created';

/** Tells whatever lists the person's own clips that there is another one. */
export const tellOwnClip = (): void => void dispatchEvent(new Event(created));

/** Runs `onCreated` after the person has cut a clip, wherever they did. */
export function useOwnClipNews(onCreated: () => void): void {
  const hear = useEffectEvent(onCreated);
  useEffect(() => {
    const listener = () => hear();
    window.addEventListener(created, listener);
    return () => window.removeEventListener(created, listener);
  }, []);
}

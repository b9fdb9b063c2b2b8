import { Activity, type ReactNode, useLayoutEffect, useRef } from 'react';
import './PlaceLayer.css';

interface PlaceLayerProps {
  isOnTop: boolean;
  children: ReactNode;
}

/** Keeps a place as it is while another lies over it: how far it was read, what was typed, and where the focus was. */
export const PlaceLayer = ({ isOnTop, children }: PlaceLayerProps) => (
  <Activity mode={isOnTop ? 'visible' : 'hidden'}>
    <Ground>{children}</Ground>
  </Activity>
);

function Ground({ children }: { children: ReactNode }) {
  const ground = useRef<HTMLDivElement>(null);
  const focused = useRef<HTMLElement>(undefined);
  const playing = useRef<readonly HTMLMediaElement[]>([]);
  useLayoutEffect(() => {
    const element = ground.current!;
    for (const media of playing.current) media.play().catch(() => {});
    const { activeElement, body } = document;
    if (activeElement === body || element.contains(activeElement)) focused.current?.focus({ preventScroll: true });
    const remember = ({ target }: FocusEvent) => {
      focused.current = target as HTMLElement;
    };
    element.addEventListener('focusin', remember);
    return () => {
      element.removeEventListener('focusin', remember);
      // What can't be seen would keep the focus until the next picture, and go on being heard.
      if (element.contains(document.activeElement)) focused.current?.blur();
      playing.current = Array.from(element.querySelectorAll<HTMLMediaElement>('video, audio')).filter(
        media => !media.paused,
      );
      for (const media of playing.current) media.pause();
    };
  }, []);
  return (
    <div ref={ground} className="app-place">
      {children}
    </div>
  );
}

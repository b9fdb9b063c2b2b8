import { startTransition, useEffect, useEffectEvent, useRef } from 'react';
import { useNearView } from '#ui/lists/useNearView.ts';

/** Stands at the end of what is drawn. Give it a new key each time, so that it looks again where it has come to lie. */
export function MoreWhenNear({ onNear }: { onNear: () => void }) {
  const end = useRef<HTMLDivElement>(null);
  const isNear = useNearView(end, { margin: 300, once: true });
  const draw = useEffectEvent(onNear);
  useEffect(() => {
    // What nobody sees yet never holds up a key.
    if (isNear) startTransition(draw);
  }, [isNear]);
  return <div ref={end} />;
}

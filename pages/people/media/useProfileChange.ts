import { useEffect, useEffectEvent, useRef } from 'react';
import { useProfileMedia } from './useProfileMedia.ts';

/** Tells a view when somebody has changed their profile, or what of it they let others see. */
export function useProfileChange(userId: string, onChange: () => void): void {
  const updatedAt = useProfileMedia(userId).record?.updatedAt;
  const last = useRef({ userId, updatedAt });
  const tell = useEffectEvent(onChange);
  useEffect(() => {
    const before = last.current;
    last.current = { userId, updatedAt };
    if (before.userId === userId && before.updatedAt && updatedAt !== before.updatedAt) tell();
  }, [userId, updatedAt]);
}

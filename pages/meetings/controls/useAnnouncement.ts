import { useCallback, useEffect, useRef, useState } from 'react';

const lifetime = 4_000;

/** A sentence for a live region. The same one is read again when it is said again. */
export function useAnnouncement(): [text: string, announce: (text: string) => void] {
  const [text, setText] = useState('');
  const pending = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(pending.current), []);
  const announce = useCallback((next: string) => {
    clearTimeout(pending.current);
    setText('');
    requestAnimationFrame(() => setText(next));
    pending.current = setTimeout(setText, lifetime, '');
  }, []);
  return [text, announce];
}

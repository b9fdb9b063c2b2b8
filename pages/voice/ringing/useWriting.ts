import { useEffect, useState } from 'react';
import { flushSync } from 'react-dom';
import { findField, hasText } from './writtenField.ts';

/**
 * Whether the person is writing something as a call comes in. The next Tab leads from there to the call if they hear it,
 * and `writeOn` back: called while a key goes down, the letter still lands in the text.
 */
export function useWriting(isHeard: boolean) {
  const [field] = useState(findField);
  const [isWriting, setWriting] = useState(() => hasText(field));
  useEffect(() => {
    if (!isWriting || !isHeard) return undefined;
    function onKeyDown(event: KeyboardEvent) {
      const { key, shiftKey, ctrlKey, altKey, metaKey, defaultPrevented } = event;
      if (key !== 'Tab' || shiftKey || ctrlKey || altKey || metaKey || defaultPrevented) return;
      event.preventDefault();
      setWriting(false);
    }
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  }, [isWriting, isHeard]);

  return {
    isWriting,
    writeOn(): void {
      if (!field?.isConnected) return;
      flushSync(() => setWriting(true));
      field.focus();
    },
  };
}

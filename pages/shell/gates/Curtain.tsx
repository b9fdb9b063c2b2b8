import { type ReactNode, useEffect } from 'react';
import { createPortal } from 'react-dom';
import { WindowStrip } from '../chrome/WindowStrip.tsx';
import './Curtain.css';

/**
 * Stands in place of everything in the window, which keeps its state and its place behind it: nothing there is painted,
 * read aloud or reached by pointer or keys.
 */
export function Curtain({ label, children }: { label: string; children: ReactNode }) {
  useEffect(() => {
    const before = document.activeElement;
    // Those who listen at the window get none of the keys that are pressed now.
    function keepKeys(event: KeyboardEvent) {
      const isOurs = event.target instanceof Element && event.target.closest('.shell-curtain');
      if (!isOurs) event.stopImmediatePropagation();
    }
    window.addEventListener('keydown', keepKeys, true);
    return () => {
      window.removeEventListener('keydown', keepKeys, true);
      // Only once the curtain has gone can anything behind it take the focus.
      queueMicrotask(() => before instanceof HTMLElement && before.focus());
    };
  }, []);
  return createPortal(
    <div
      role="dialog"
      aria-modal="true"
      aria-label={label}
      className="shell-curtain"
      onKeyDown={event => event.stopPropagation()}
    >
      <WindowStrip />
      {children}
    </div>,
    document.body,
  );
}

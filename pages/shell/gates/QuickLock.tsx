import { useEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { WindowStrip } from '../chrome/WindowStrip.tsx';
import type { Person } from '../frame/person.ts';
import { Lazy } from '../kernel/Lazy.tsx';
import { quickLock } from './quickLock.ts';
import './QuickLock.css';

interface QuickLockProps {
  person: Person;
  onLogout: () => void;
}

/** Hides the whole window while it is locked, and everything in it keeps its place. */
export const QuickLock = (props: QuickLockProps) =>
  useStoreValue(quickLock) && createPortal(<Curtain {...props} />, document.body);

const loadScreen = async () => (await import('./lock/QuickLockScreen.tsx')).QuickLockScreen;

/** The style sheet takes everything beside it out of sight and out of reach. */
function Curtain(props: QuickLockProps) {
  const curtain = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const before = document.activeElement;
    // Those who listen at the window get none of the keys that are pressed now.
    function keepKeys(event: KeyboardEvent) {
      if (!curtain.current!.contains(event.target as Node)) event.stopImmediatePropagation();
    }
    window.addEventListener('keydown', keepKeys, true);
    return () => {
      window.removeEventListener('keydown', keepKeys, true);
      // Only after the curtain has gone can anything behind it take the focus.
      queueMicrotask(() => before instanceof HTMLElement && before.focus());
    };
  }, []);
  return (
    <div
      ref={curtain}
      role="dialog"
      aria-modal="true"
      aria-label="Corvela app locked"
      className="shell-quick-lock"
      onKeyDown={event => event.stopPropagation()}
    >
      <WindowStrip />
      <Lazy load={loadScreen} props={props} />
    </div>
  );
}

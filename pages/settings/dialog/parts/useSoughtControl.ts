import { useEffect, useState } from 'react';

const shownFor = 1600;
/** Some sections wait for an answer before they show their controls. */
const patience = 2000;

/** Brings a control of the open page into view, gives it the focus, and marks it for a moment. */
export function useSoughtControl(): (selector: string) => void {
  const [sought, setSought] = useState<{ selector: string }>();

  useEffect(() => {
    if (!sought) return;
    const began = performance.now();
    let frame = requestAnimationFrame(function look() {
      const control = document.querySelector<HTMLElement>(`.settings-content ${sought.selector}`);
      if (control) leave = mark(control);
      else if (performance.now() - began < patience) frame = requestAnimationFrame(look);
    });
    let leave = () => cancelAnimationFrame(frame);
    return () => leave();
  }, [sought]);

  return selector => setSought({ selector });
}

function mark(control: HTMLElement): () => void {
  control.scrollIntoView({ block: 'center' });
  if (!control.hasAttribute('tabindex')) control.tabIndex = -1;
  control.focus({ preventScroll: true });
  control.toggleAttribute('data-sought', true);
  const end = () => control.removeAttribute('data-sought');
  const timer = setTimeout(end, shownFor);
  return () => {
    clearTimeout(timer);
    end();
  };
}

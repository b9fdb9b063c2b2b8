import { useEffect, useState } from 'react';

const shownFor = 1600;

/** Brings a control of the open page into view, gives it the focus, and marks it for a moment. */
export function useSoughtControl(): (selector: string) => void {
  const [sought, setSought] = useState<{ selector: string }>();

  useEffect(() => {
    const control = sought && document.querySelector<HTMLElement>(`.settings-content ${sought.selector}`);
    if (!control) return;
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
  }, [sought]);

  return selector => setSought({ selector });
}

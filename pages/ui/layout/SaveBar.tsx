import type { ReactNode } from 'react';
import { Icon } from '#ui/icons/Icon.tsx';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import './SaveBar.css';

interface SaveBarProps {
  /** Something keeps the person from saving, or something was done. Without it the message only says how things stand. */
  tone?: 'danger' | 'success' | undefined;
  message?: ReactNode;
  /** The button that saves. */
  children?: ReactNode;
}

/** Many go once all is saved or discarded. Whoever did that by keys is then in what it was about. */
function leaveFocus(bar: HTMLElement | null) {
  const form = bar?.parentElement;
  return () => {
    if (!form || !bar.contains(document.activeElement)) return;
    form.tabIndex = -1;
    // No ring around all of it: pages that take the focus have none either.
    form.style.outline = '0';
    queueMicrotask(() => takeLostFocus(form));
  };
}

/** Stays in view below a long form that is saved as a whole. */
export const SaveBar = ({ tone, message, children }: SaveBarProps) => (
  <footer ref={leaveFocus} className="ui-save-bar" data-tone={tone}>
    <p role={tone === 'danger' ? 'alert' : 'status'}>
      {tone && <Icon name={tone === 'danger' ? 'warning' : 'checkCircle'} size="sm" filled />}
      {message}
    </p>
    {children}
  </footer>
);

import { useEffect, useState } from 'react';

const shownFor = 1600;
/** Some sections wait for an answer before they show their controls. */
const patience = 2000;

/** What is looked for: by a selector, or by what stands on it. */
interface Sought {
  selector?: string | undefined;
  label: string;
  /** The page itself is what the person came for. */
  isPage?: boolean | undefined;
}

/** Brings a control of the open page into view, gives it the focus, and marks it for a moment. */
export function useSoughtControl(): (sought: Sought) => void {
  const [sought, setSought] = useState<Sought>();

  useEffect(() => {
    if (!sought) return;
    const began = performance.now();
    function look() {
      const control = sought!.isPage ? undefined : find(sought!);
      if (control) leave = mark(control);
      else if (!sought!.isPage && performance.now() - began < patience) frame = requestAnimationFrame(look);
      else focus(document.querySelector<HTMLElement>('.settings-content'));
    }
    // With the result that was pressed the focus is lost, and the dialog takes it back one frame later.
    let frame = requestAnimationFrame(() => {
      frame = requestAnimationFrame(look);
    });
    let leave = () => cancelAnimationFrame(frame);
    return () => leave();
  }, [sought]);

  return setSought;
}

function find({ selector, label }: Sought): HTMLElement | null | undefined {
  if (selector) return document.querySelector<HTMLElement>(`.settings-content ${selector}`);
  const named = document.querySelectorAll<HTMLElement>(
    '.settings-content :is(.ui-setting-row, .ui-choice-row, button)',
  );
  return [...named].find(({ textContent }) => textContent.startsWith(label));
}

function focus(place: HTMLElement | null): void {
  if (!place) return;
  if (!place.hasAttribute('tabindex')) place.tabIndex = -1;
  place.focus({ preventScroll: true });
}

function mark(control: HTMLElement): () => void {
  control.scrollIntoView({ block: 'center' });
  focus(control);
  control.toggleAttribute('data-sought', true);
  const end = () => control.removeAttribute('data-sought');
  const timer = setTimeout(end, shownFor);
  return () => {
    clearTimeout(timer);
    end();
  };
}

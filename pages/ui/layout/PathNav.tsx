import { type ComponentProps, type KeyboardEvent, useRef } from 'react';
import { arrowStep, arrowStop, useOneTabStop } from './oneTabStop.ts';
import './PathNav.css';

interface PathNavProps extends ComponentProps<'nav'> {
  label: string;
  /** The surface that the chosen entry opens. It takes that colour and runs into it. */
  next: 'panel' | 'page' | 'stage' | 'raised';
}

/** A column of places: entries, tiles, or rows of a list. The arrow keys move between them, Enter opens one. */
export function PathNav({ label, next, className = '', ...rest }: PathNavProps) {
  const nav = useRef<HTMLElement>(null);
  useOneTabStop(nav);

  function moveFocus(event: KeyboardEvent) {
    const step = arrowStep(event);
    const stops = Array.from(nav.current!.querySelectorAll<HTMLElement>(arrowStop));
    const from = stops.indexOf(event.target as HTMLElement);
    if (!step || from < 0) return;
    event.preventDefault();
    stops[Math.max(0, Math.min(from + step, stops.length - 1))]!.focus();
  }
  return (
    <nav
      aria-label={label}
      {...rest}
      ref={nav}
      className={`ui-path-nav ${className}`}
      data-next={next}
      onKeyDown={moveFocus}
    />
  );
}

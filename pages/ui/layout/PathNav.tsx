import { type ComponentProps, useRef } from 'react';
import { moveBetweenStops, useOneTabStop } from './oneTabStop.ts';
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

  return (
    <nav
      aria-label={label}
      {...rest}
      ref={nav}
      className={`ui-path-nav ${className}`}
      data-next={next}
      onKeyDown={moveBetweenStops}
    />
  );
}

import { type ComponentProps, useRef } from 'react';
import { useAsideLayer } from './useAsideLayer.ts';
import './Sheet.css';

interface PaneProps extends ComponentProps<'section'> {
  label?: string | undefined;
}

/** The rounded sheet that lies on the window's ground. It holds at most a panel, a page and an aside. */
export const Sheet = ({ className = '', ...rest }: ComponentProps<'div'>) => (
  <div {...rest} className={`ui-sheet ${className}`} />
);

/** A list of places, one of which the page shows. */
export const Panel = ({ label, className = '', ...rest }: PaneProps) => (
  <section aria-label={label} {...rest} className={`ui-panel ${className}`} />
);

/** What is read or edited. */
export const Page = ({ label, className = '', ...rest }: PaneProps) => (
  <main aria-label={label} {...rest} className={`ui-page ${className}`} />
);

interface AsideProps extends PaneProps {
  /** Escape asks for it; where the aside lies over the page, a press beside it does so too. */
  onClose?: (() => void) | undefined;
}

/** What belongs to the page: its members, its details. In a narrow window it lies over the page, below its header. */
export function Aside({ label, className = '', onClose, ...rest }: AsideProps) {
  const pane = useRef<HTMLElement>(null);
  useAsideLayer(pane, onClose);
  return <aside aria-label={label} {...rest} ref={pane} className={`ui-panel ui-aside ${className}`} />;
}

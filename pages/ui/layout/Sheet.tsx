import type { ComponentProps } from 'react';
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

/** What belongs to the page: its members, its details. */
export const Aside = ({ label, className = '', ...rest }: PaneProps) => (
  <aside aria-label={label} {...rest} className={`ui-panel ui-aside ${className}`} />
);

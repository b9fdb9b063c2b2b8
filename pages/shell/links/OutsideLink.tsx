import type { ComponentProps } from 'react';
import { openOutside } from './openOutside.ts';

/** Opens its address in the person's browser, never in the application's own page. */
export function OutsideLink({ href, children, ...rest }: ComponentProps<'a'> & { href: string }) {
  return (
    <a
      {...rest}
      href={href}
      target="_blank"
      rel="noopener noreferrer"
      onClick={event => {
        event.preventDefault();
        event.stopPropagation();
        void openOutside(href);
      }}
      onAuxClick={event => event.preventDefault()}
    >
      {children}
    </a>
  );
}

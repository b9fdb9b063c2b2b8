/*
 * Builds on the native `details` element, so the browser does the opening and closing, and other
 * props such as `open` pass straight through to it.
 */
import type { ComponentProps, ReactNode } from 'react';
import { Icon } from '#ui/icons/Icon.tsx';
import './Disclosure.css';

interface DisclosureProps extends ComponentProps<'details'> {
  heading: ReactNode;
}

/** Shows its heading, and the rest on demand. */
export const Disclosure = ({ heading, className = '', children, ...rest }: DisclosureProps) => (
  <details {...rest} className={`ui-disclosure ${className}`}>
    <summary>
      <Icon name="chevronRight" size="sm" />
      {heading}
    </summary>
    {children}
  </details>
);

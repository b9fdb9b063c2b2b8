import type { ComponentProps } from 'react';
import './Kbd.css';

/** One key of a shortcut. */
export const Kbd = ({ className = '', ...rest }: ComponentProps<'kbd'>) => (
  <kbd {...rest} className={`ui-kbd ${className}`} />
);

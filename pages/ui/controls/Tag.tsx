import type { ComponentProps } from 'react';
import './Tag.css';

export interface TagProps extends ComponentProps<'span'> {
  tone?: 'neutral' | 'accent' | 'ember' | 'danger' | 'success' | 'warning' | 'info' | 'rose' | 'live' | undefined;
  size?: 's' | 'm' | undefined;
}

/** States something and does nothing; a chip acts. */
export function Tag({ tone = 'neutral', size = 's', className = '', ...rest }: TagProps) {
  return <span {...rest} className={`ui-tag ${className}`} data-tone={tone} data-size={size} />;
}

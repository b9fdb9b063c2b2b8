import type { ComponentProps } from 'react';
import { Icon } from '#ui/icons/Icon.tsx';
import './VerifiedBadge.css';

export type VerifiedKind = 'user' | 'community' | 'staff' | 'bot';

interface VerifiedBadgeProps extends ComponentProps<'span'> {
  kind: VerifiedKind;
  /** What was verified, in words. */
  label: string;
  size?: 'xs' | 'sm' | 'lg' | undefined;
}

export const VerifiedBadge = ({ kind, label, size = 'sm', className = '', ...rest }: VerifiedBadgeProps) => (
  <span
    role="img"
    aria-label={label}
    data-tooltip={label}
    {...rest}
    className={`ui-verified ${className}`}
    data-kind={kind}
    data-size={size}
  >
    <Icon name="check" size="xs" />
  </span>
);

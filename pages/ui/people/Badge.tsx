import type { ReactElement, ReactNode } from 'react';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import './Badge.css';

interface BadgeProps {
  label?: string | undefined;
  /** Explains the badge in its tooltip. */
  description?: string | undefined;
  icon?: IconName | undefined;
  image?: ReactElement | undefined;
  /** Rank among badges of the same kind, 1 to 3. */
  tier?: number | undefined;
  /** How many months it was held. */
  milestone?: number | undefined;
  tone?: 'neutral' | 'success' | 'warning' | undefined;
  className?: string | undefined;
  children?: ReactNode;
}

/** Says what a person or a place was given: a plan, a rank, a founding year. */
export const Badge = ({
  label,
  description,
  icon,
  image,
  tier,
  milestone,
  tone = 'neutral',
  className = '',
  children = label,
}: BadgeProps) => (
  <span
    className={`ui-badge ${className}`}
    data-tone={tone}
    data-tier={tier}
    data-milestone={milestone}
    data-tooltip={description}
  >
    {image ?? (icon && <Icon name={icon} size="xs" />)}
    {children}
  </span>
);

import type { ComponentProps } from 'react';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { useBusyWork } from './useBusyWork.ts';
import './Button.css';

export interface ButtonProps extends ComponentProps<'button'> {
  kind?: 'primary' | 'default' | 'soft' | 'quiet' | 'danger' | 'live' | undefined;
  size?: 's' | 'm' | 'l' | undefined;
  icon?: IconName | undefined;
  /** Leads to something that destroys; the button that does it is of the kind danger. */
  tone?: 'danger' | undefined;
  /**
   * Its work is under way: the button keeps its width and the focus, but does nothing. It is so by itself while a promise
   * that `onClick` has answered is open.
   */
  busy?: boolean | undefined;
}

export function Button({
  kind = 'default',
  size = 'm',
  icon,
  tone,
  busy,
  className = '',
  onClick,
  children,
  ...rest
}: ButtonProps) {
  const { isBusy, click } = useBusyWork(onClick, busy);
  return (
    <button
      type="button"
      {...rest}
      className={`ui-button ${className}`}
      data-kind={kind}
      data-size={size}
      data-icon={icon}
      data-tone={tone}
      aria-busy={isBusy}
      onClick={click}
    >
      {isBusy ? <i className="ui-spinner" /> : icon && <Icon name={icon} size={size === 's' ? 15 : 18} />}
      {children}
    </button>
  );
}

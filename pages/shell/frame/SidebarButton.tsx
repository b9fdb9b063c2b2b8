import type { ComponentProps, ReactNode } from 'react';

interface SidebarButtonProps extends ComponentProps<'button'> {
  start: ReactNode;
  end?: ReactNode;
  /** Shown where the column has no room for the label. */
  tooltip?: string | undefined;
  current?: boolean | undefined;
}

/** An entry of the sidebar; its label is what it contains. */
export const SidebarButton = ({
  start,
  end,
  tooltip,
  current,
  className = '',
  children,
  ...rest
}: SidebarButtonProps) => (
  <button
    type="button"
    {...rest}
    className={`shell-sidebar-button ${current ? 'is-active' : ''} ${className}`}
    data-arrow-stop
    data-global-navigation-button="true"
    data-tooltip={tooltip}
    data-tooltip-side="right"
    aria-current={current ? 'page' : undefined}
  >
    {start}
    <span>{children}</span>
    {end}
  </button>
);

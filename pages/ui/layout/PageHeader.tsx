import type { ReactNode } from 'react';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import './PageHeader.css';

interface PageHeaderProps {
  title?: ReactNode;
  /** The way back, in place of a title, where the page's content begins with its title. */
  back?: ReactNode;
  icon?: IconName | undefined;
  /** One line beside the title, cut where the room ends. */
  subtitle?: ReactNode;
  actions?: ReactNode;
  className?: string | undefined;
}

export const PageHeader = ({ title, back, icon, subtitle, actions, className = '' }: PageHeaderProps) => (
  <header className={`ui-page-header ${className}`}>
    {icon && <Icon name={icon} size={19} />}
    {back ? <div className="ui-page-header-back">{back}</div> : <h1>{title}</h1>}
    {subtitle && <div className="ui-page-header-subtitle">{subtitle}</div>}
    <div className="ui-page-header-actions">{actions}</div>
  </header>
);

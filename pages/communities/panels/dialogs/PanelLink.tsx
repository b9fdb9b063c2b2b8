import type { ReactNode } from 'react';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import './PanelLink.css';

interface PanelLinkProps {
  icon: IconName;
  tone?: 'danger';
  onClick(): void;
  children: ReactNode;
}

/** Leads from a panel to something else. */
export const PanelLink = ({ icon, tone, onClick, children }: PanelLinkProps) => (
  <ListRow
    className="communities-panel-link"
    data-tone={tone}
    start={<Icon name={icon} size={18} />}
    title={children}
    end={!tone && <Icon name="chevronRight" size={14} />}
    onClick={onClick}
  />
);

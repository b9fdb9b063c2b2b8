import type { ReactNode } from 'react';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import './SettingRow.css';

interface SettingRowProps {
  /** Where the rows are things rather than choices. */
  icon?: IconName | undefined;
  label: string;
  hint?: ReactNode;
  /** Has to say its name itself. */
  control: ReactNode;
}

/** One choice on a page of settings. A `Switch` with a label needs no such row. */
export const SettingRow = ({ icon, label, hint, control }: SettingRowProps) => (
  <div className="ui-setting-row ui-voiced">
    {icon && (
      <span className="ui-setting-icon">
        <Icon name={icon} size={18} />
      </span>
    )}
    <div>
      {label}
      {hint && <small>{hint}</small>}
    </div>
    {control}
  </div>
);

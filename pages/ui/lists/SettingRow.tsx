import type { ReactNode } from 'react';
import './SettingRow.css';

interface SettingRowProps {
  label: string;
  hint?: ReactNode;
  /** Has to say its name itself. */
  control: ReactNode;
}

/** One choice on a page of settings. A `Switch` with a label needs no such row. */
export const SettingRow = ({ label, hint, control }: SettingRowProps) => (
  <div className="ui-setting-row ui-voiced">
    <div>
      {label}
      {hint && <small>{hint}</small>}
    </div>
    {control}
  </div>
);

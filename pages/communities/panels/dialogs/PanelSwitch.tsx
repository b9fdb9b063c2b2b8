import { Switch } from '#ui/choices/Switch.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import './PanelSwitch.css';

interface PanelSwitchProps {
  icon: IconName;
  label: string;
  checked: boolean;
  onChange(isOn: boolean): void;
}

/** Turns something on or off among the links of a panel. */
export const PanelSwitch = ({ icon, label, ...choice }: PanelSwitchProps) => (
  <Switch
    {...choice}
    className="communities-panel-switch"
    label={
      <>
        <Icon name={icon} size={18} />
        {label}
      </>
    }
  />
);

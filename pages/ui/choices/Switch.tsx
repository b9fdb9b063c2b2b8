import { Switch as Toggle } from '@base-ui/react/switch';
import type { ReactNode } from 'react';
import { ChoiceRow } from './ChoiceRow.tsx';
import './Switch.css';

interface SwitchProps {
  id?: string | undefined;
  checked: boolean;
  onChange: (checked: boolean) => void;
  label?: ReactNode | undefined;
  hint?: ReactNode | undefined;
  disabled?: boolean | undefined;
  className?: string | undefined;
  'aria-label'?: string | undefined;
}

/** Applies at once; what waits for a submit is a `Checkbox`. */
export function Switch({ onChange, label, hint, className, ...rest }: SwitchProps) {
  return (
    <ChoiceRow label={label} hint={hint} className={className} controlAt="end">
      <Toggle.Root {...rest} className="ui-switch" onCheckedChange={onChange}>
        <Toggle.Thumb />
      </Toggle.Root>
    </ChoiceRow>
  );
}

import { Checkbox as Box } from '@base-ui/react/checkbox';
import type { ReactNode } from 'react';
import { Icon } from '#ui/icons/Icon.tsx';
import { ChoiceRow } from './ChoiceRow.tsx';
import './Checkbox.css';

interface CheckboxProps {
  /** "mixed" when it stands for several things that differ. */
  checked: boolean | 'mixed';
  onChange: (checked: boolean) => void;
  label?: ReactNode | undefined;
  hint?: ReactNode | undefined;
  disabled?: boolean | undefined;
  required?: boolean | undefined;
  className?: string | undefined;
  'aria-label'?: string | undefined;
}

/** Waits for a submit; what applies at once is a `Switch`. */
export function Checkbox({ checked, onChange, label, hint, className, ...rest }: CheckboxProps) {
  return (
    <ChoiceRow label={label} hint={hint} className={className}>
      <Box.Root
        {...rest}
        className="ui-checkbox"
        checked={checked === true}
        indeterminate={checked === 'mixed'}
        onCheckedChange={onChange}
      >
        {checked === true && <Icon name="check" size={12} />}
      </Box.Root>
    </ChoiceRow>
  );
}

import type { ReactNode } from 'react';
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
      <input
        {...rest}
        ref={box => {
          if (box) box.indeterminate = checked === 'mixed';
        }}
        type="checkbox"
        className="ui-checkbox"
        checked={checked === true}
        onChange={({ target }) => onChange(target.checked)}
      />
    </ChoiceRow>
  );
}

import type { ReactNode } from 'react';
import './ChoiceRow.css';

interface ChoiceRowProps {
  label?: ReactNode | undefined;
  hint?: ReactNode | undefined;
  /** On which side of the words the control stands. */
  controlAt?: 'start' | 'end' | undefined;
  className?: string | undefined;
  children: ReactNode;
}

/** Makes the whole row the label of its control. A control without words stands alone: its owner names it. */
export function ChoiceRow({ label, hint, controlAt = 'start', className = '', children }: ChoiceRowProps) {
  if (!label) return children;
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: the control is among the children
    <label className={`ui-choice-row ${className}`} data-control-at={controlAt}>
      {children}
      <span>
        {label}
        {hint && <small>{hint}</small>}
      </span>
    </label>
  );
}

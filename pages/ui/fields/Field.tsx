import { Field as Base } from '@base-ui/react/field';
import { createContext, type ReactNode, useContext } from 'react';
import { Icon } from '#ui/icons/Icon.tsx';
import './Field.css';

const RequiredContext = createContext<true | undefined>(undefined);

/** For the controls of a field: what `aria-required` has to say. */
export const useRequired = () => useContext(RequiredContext);

interface FieldProps {
  label: ReactNode;
  hint?: ReactNode;
  /** Takes the place of the hint. */
  error?: ReactNode;
  /** For an error whose words stand elsewhere, such as one of several fields. */
  invalid?: boolean | undefined;
  required?: boolean | undefined;
  disabled?: boolean | undefined;
  className?: string | undefined;
  /** One control. Its name, hint and error come from here. */
  children: ReactNode;
}

export function Field({ label, hint, error, invalid, required, disabled, className = '', children }: FieldProps) {
  return (
    <RequiredContext value={required || undefined}>
      <Base.Root className={`ui-field ${className}`} invalid={invalid || Boolean(error)} disabled={disabled}>
        <Base.Label>
          {label}
          {required && <span aria-hidden="true"> *</span>}
        </Base.Label>
        {children}
        {error ? (
          <Base.Error className="ui-field-error" match>
            <Icon name="warning" size="sm" filled />
            {error}
          </Base.Error>
        ) : (
          hint && <Base.Description className="ui-field-hint">{hint}</Base.Description>
        )}
      </Base.Root>
    </RequiredContext>
  );
}

import { Field } from '@base-ui/react/field';
import { Radio } from '@base-ui/react/radio';
import { RadioGroup as Group } from '@base-ui/react/radio-group';
import type { ReactNode } from 'react';
import { ChoiceRow } from './ChoiceRow.tsx';
import type { ChoiceProps, Option } from './option.ts';
import './Checkbox.css';

interface RadioGroupProps<Value extends string> extends ChoiceProps<Value> {
  /** A face or a mark beside the words. */
  picture?: ((option: Option<Value>) => ReactNode) | undefined;
}

export function RadioGroup<Value extends string>({
  options,
  onChange,
  label,
  picture,
  ...rest
}: RadioGroupProps<Value>) {
  return (
    <Group<Value | null> {...rest} aria-label={label} onValueChange={next => next !== null && onChange(next)}>
      {options.map(option => (
        // Inside a field each would otherwise be called like the field.
        <Field.Root key={option.value}>
          <ChoiceRow label={option.label} hint={option.hint}>
            <Radio.Root className="ui-radio" value={option.value} disabled={option.disabled} />
            {picture?.(option)}
          </ChoiceRow>
        </Field.Root>
      ))}
    </Group>
  );
}

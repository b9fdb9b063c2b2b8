import { Field } from '@base-ui/react/field';
import { Radio } from '@base-ui/react/radio';
import { RadioGroup as Group } from '@base-ui/react/radio-group';
import { ChoiceRow } from './ChoiceRow.tsx';
import type { ChoiceProps } from './option.ts';
import './Checkbox.css';

export function RadioGroup<Value extends string>({ options, onChange, label, ...rest }: ChoiceProps<Value>) {
  return (
    <Group<Value | null> {...rest} aria-label={label} onValueChange={next => next !== null && onChange(next)}>
      {options.map(option => (
        // Inside a field each would otherwise be called like the field.
        <Field.Root key={option.value}>
          <ChoiceRow label={option.label} hint={option.hint}>
            <Radio.Root className="ui-radio" value={option.value} disabled={option.disabled} />
          </ChoiceRow>
        </Field.Root>
      ))}
    </Group>
  );
}

import { Radio } from '@base-ui/react/radio';
import { RadioGroup as Group } from '@base-ui/react/radio-group';
import { Icon } from '#ui/icons/Icon.tsx';
import type { ChoiceProps } from './option.ts';
import './Segmented.css';

interface SegmentedProps<Value extends string> extends ChoiceProps<Value> {
  /** Shares the whole width among the options. */
  fill?: boolean | undefined;
}

/** Two to four short options. */
export function Segmented<Value extends string>({
  options,
  onChange,
  label,
  fill,
  className = '',
  ...rest
}: SegmentedProps<Value>) {
  return (
    <Group<Value | null>
      {...rest}
      className={`ui-segmented ${className}`}
      data-fill={fill}
      aria-label={label}
      onValueChange={next => next !== null && onChange(next)}
    >
      {options.map(option => (
        <Radio.Root
          key={option.value}
          value={option.value}
          disabled={option.disabled}
          aria-description={option.hint}
          data-tooltip={option.hint}
          // Inside a field each would otherwise be called like the field.
          aria-label={option.name ?? (option.count === undefined ? option.label : `${option.label} ${option.count}`)}
        >
          {option.icon && <Icon name={option.icon} size="sm" filled={option.value === rest.value} />}
          {option.label}
          {option.count !== undefined && <small>{option.count}</small>}
        </Radio.Root>
      ))}
    </Group>
  );
}

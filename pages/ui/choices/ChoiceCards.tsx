import { Radio } from '@base-ui/react/radio';
import { RadioGroup as Group } from '@base-ui/react/radio-group';
import type { ReactNode } from 'react';
import { Icon } from '#ui/icons/Icon.tsx';
import type { ChoiceProps, Option } from './option.ts';
import './ChoiceCards.css';

interface Marks extends Readonly<Record<`data-${string}`, string>> {
  readonly className?: string;
}

interface ChoiceCardsProps<Value extends string> extends ChoiceProps<Value> {
  /** A picture of the option, above its words. */
  picture?: ((option: Option<Value>) => ReactNode) | undefined;
  /** What checks of the installed application know an option by. No style hangs on it. */
  marks?: ((option: Option<Value>, isChosen: boolean) => Marks) | undefined;
}

/** For options that need a sentence or a picture. */
export function ChoiceCards<Value extends string>({
  options,
  onChange,
  label,
  picture,
  marks,
  className = '',
  ...rest
}: ChoiceCardsProps<Value>) {
  return (
    <Group<Value | null>
      {...rest}
      className={`ui-choice-cards ${className}`}
      aria-label={label}
      onValueChange={next => next !== null && onChange(next)}
    >
      {options.map(option => (
        <Radio.Root
          {...marks?.(option, option.value === rest.value)}
          key={option.value}
          value={option.value}
          disabled={option.disabled}
        >
          {picture?.(option)}
          {option.icon && <Icon name={option.icon} size="lg" filled={option.value === rest.value} />}
          <span>
            <b lang={option.lang}>{option.label}</b>
            {option.hint && <small>{option.hint}</small>}
          </span>
          <Radio.Indicator className="ui-choice-cards-mark">
            <Icon name="check" size={12} />
          </Radio.Indicator>
        </Radio.Root>
      ))}
    </Group>
  );
}

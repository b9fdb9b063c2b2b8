import { Radio } from '@base-ui/react/radio';
import { RadioGroup as Group } from '@base-ui/react/radio-group';
import { Icon } from '#ui/icons/Icon.tsx';
import './Swatches.css';

interface SwatchesProps {
  /** As `#rrggbb`, like the value. */
  colors: readonly string[];
  value: string;
  onChange: (color: string) => void;
  label: string;
  /** Names one of the colours. */
  describe: (color: string) => string;
  /** Names the way to any other colour. */
  customLabel: string;
  disabled?: boolean | undefined;
}

/** A colour out of a few, or one's own. */
export function Swatches({ colors, value, onChange, label, describe, customLabel, disabled }: SwatchesProps) {
  const chosen = colors.find(color => color.toLowerCase() === value.toLowerCase());
  return (
    <div className="ui-swatches">
      <Group<string | null>
        aria-label={label}
        value={chosen ?? null}
        disabled={disabled}
        onValueChange={next => next !== null && onChange(next)}
      >
        {colors.map(color => (
          <Radio.Root key={color} value={color} aria-label={describe(color)} style={{ '--swatch': color }}>
            {color === chosen && <Icon name="check" size="xs" />}
          </Radio.Root>
        ))}
      </Group>
      <label data-tooltip={customLabel} data-chosen={!chosen} style={{ '--swatch': value }}>
        <input
          type="color"
          aria-label={customLabel}
          value={value}
          disabled={disabled}
          onChange={event => onChange(event.target.value)}
        />
        <Icon name="palette" size="sm" />
      </label>
    </div>
  );
}

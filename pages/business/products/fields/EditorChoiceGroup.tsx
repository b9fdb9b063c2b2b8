import { Chip } from '#ui/choices/Chip.tsx';
import type { Option } from '#ui/choices/option.ts';

interface SeveralFieldProps {
  label: string;
  options: readonly Option[];
  /** Stands there while there is nothing to choose from. */
  empty?: string;
  value: readonly string[];
  onChange(value: readonly string[]): void;
}

/** Any of several things. */
export const EditorChoiceGroup = ({ label, options, empty, value, onChange }: SeveralFieldProps) =>
  (options.length > 0 || empty) && (
    <fieldset className="business-several" aria-label={label}>
      <span aria-hidden="true">{label}</span>
      {!options.length && <p className="business-product-hint">{empty}</p>}
      <div>
        {options.map(({ value: id, label }) => (
          <Chip
            key={id}
            pressed={value.includes(id)}
            onClick={() => onChange(value.includes(id) ? value.filter(one => one !== id) : [...value, id])}
          >
            {label}
          </Chip>
        ))}
      </div>
    </fieldset>
  );

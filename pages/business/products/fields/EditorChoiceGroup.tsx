import { Chip } from '#ui/choices/Chip.tsx';
import type { Option } from '#ui/choices/option.ts';

interface SeveralFieldProps {
  label: string;
  options: readonly Option[];
  value: readonly string[];
  onChange(value: readonly string[]): void;
}

/** Any of several things. Nothing where there is only one to choose from. */
export const EditorChoiceGroup = ({ label, options, value, onChange }: SeveralFieldProps) =>
  options.length > 0 && (
    <fieldset className="business-several" aria-label={label}>
      <span aria-hidden="true">{label}</span>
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

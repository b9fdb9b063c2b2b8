import { IconButton } from '#ui/controls/IconButton.tsx';
import { DateTimeField } from '#ui/fields/DateTimeField.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';

interface DayFieldProps {
  /** Such as 2026-11-14, which is the same day everywhere. Empty without one. */
  value: string;
  onChange: (day: string) => void;
}

/** A day as its reader writes days, whatever the browser speaks. */
export function DayField({ value, onChange }: DayFieldProps) {
  const { clear } = useUiTexts();
  return (
    <div className="planning-day">
      <DateTimeField
        isDay
        timeZone="UTC"
        value={value ? new Date(`${value}T12:00:00Z`) : null}
        onChange={date => onChange(date.toISOString().slice(0, 10))}
      />
      {value && <IconButton icon="close" size="s" label={clear} onClick={() => onChange('')} />}
    </div>
  );
}

import { DateTimeField } from '#ui/fields/DateTimeField.tsx';

interface DayFieldProps {
  /** Such as 2026-05-11, which is the same day everywhere. */
  value: string;
  min: string;
  onChange(day: string): void;
}

const toDate = (day: string) => new Date(`${day}T12:00:00Z`);

export const DayField = ({ value, min, onChange }: DayFieldProps) => (
  <DateTimeField
    isDay
    timeZone="UTC"
    value={toDate(value)}
    min={toDate(min)}
    onChange={date => onChange(date.toISOString().slice(0, 10))}
  />
);

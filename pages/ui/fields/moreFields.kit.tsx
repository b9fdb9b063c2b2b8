import { useState } from 'react';
import type { KitSection } from '#ui/kit/kitSection.ts';
import { Combobox } from './Combobox.tsx';
import { DateTimeField } from './DateTimeField.tsx';
import { Field } from './Field.tsx';
import { NumberInput } from './NumberInput.tsx';
import { PasswordInput } from './PasswordInput.tsx';

const cities = ['Ankara', 'Athens', 'Berlin', 'Istanbul', 'İzmir', 'Kraków', 'Lisbon', 'Warsaw'].map(label => ({
  value: label.toLowerCase(),
  label,
}));

function MoreFields() {
  const [password, setPassword] = useState('half a coat');
  const [city, setCity] = useState<string | null>('istanbul');
  const [start, setStart] = useState<Date | null>(new Date('2025-06-21T15:30Z'));
  const [seats, setSeats] = useState<number | null>(34);
  return (
    <>
      <Field label="Password" required>
        <PasswordInput value={password} onChange={setPassword} />
      </Field>
      <Field label="City">
        <Combobox options={cities} value={city} onChange={setCity} placeholder="Type to search" />
      </Field>
      <Field label="Starts">
        <DateTimeField value={start} onChange={setStart} timeZone="Europe/Istanbul" />
      </Field>
      <Field label="Seats">
        <NumberInput value={seats} onChange={setSeats} min={0} max={100} />
      </Field>
    </>
  );
}

export const section: KitSection = { title: 'Special fields', order: 415, Sample: MoreFields };

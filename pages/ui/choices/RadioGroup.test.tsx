import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { Field } from '../fields/Field.tsx';
import { RadioGroup } from './RadioGroup.tsx';

const options = [
  { value: 'sea', label: 'By the sea' },
  { value: 'hill', label: 'On the hill' },
];
const group = <RadioGroup label="Where?" options={options} value="sea" onChange={() => {}} />;

test.each([
  ['alone', group],
  [
    'inside a field',
    <Field key="field" label="Place">
      {group}
    </Field>,
  ],
])('each choice is called by its own name, %s', (_, content) => {
  render(content);
  for (const { label } of options) expect(screen.getByRole('radio', { name: label })).toBeTruthy();
});

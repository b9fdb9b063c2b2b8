import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { RulesField } from './RulesField.tsx';

test('the first rules are read in the reader’s language and stored in the common one', () => {
  const onChange = vi.fn();
  const words = { label: 'Kurallar', first: 'Be kind.', firstWords: 'Nazik ol.', disabled: false, onChange };
  const { rerender } = render(<RulesField {...words} value="Be kind." />);
  const field = screen.getByRole('textbox', { name: 'Kurallar' });
  expect(field).toHaveProperty('value', 'Nazik ol.');
  fireEvent.change(field, { target: { value: 'Nazik ol!' } });
  rerender(<RulesField {...words} value="Nazik ol!" />);
  fireEvent.change(field, { target: { value: 'Nazik ol.' } });
  expect(onChange.mock.calls).toEqual([['Nazik ol!'], ['Be kind.']]);
});

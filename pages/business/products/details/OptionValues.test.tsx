import { fireEvent, screen, within } from '@testing-library/react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { makeValue, OptionValues } from './OptionValues.tsx';

function Sizes() {
  const [values, setValues] = useState([{ ...makeValue(), label: 'Large' }]);
  return <OptionValues values={values} onChange={next => setValues([...next])} />;
}
const written = () => screen.getAllByRole<HTMLInputElement>('textbox', { name: /^Value/ }).map(({ value }) => value);

test('sizes are typed one after the other, and put in order afterwards', async () => {
  renderInShell(<Sizes />);
  fireEvent.click(await screen.findByRole('button', { name: 'Add value' }));
  fireEvent.change(document.activeElement!, { target: { value: 'Small' } });
  expect(written()).toEqual(['Large', 'Small']);
  fireEvent.click(screen.getByRole('button', { name: 'Move up: Small' }));
  expect(written()).toEqual(['Small', 'Large']);
  fireEvent.click(within(screen.getByRole('group', { name: 'Large' })).getByRole('button', { name: 'Remove value' }));
  expect(written()).toEqual(['Small']);
});

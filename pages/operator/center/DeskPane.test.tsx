import { act, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { DeskPane } from './DeskPane.tsx';

function Desk() {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <button type="button" onClick={() => setOpen(true)}>
        Letter
      </button>
      {isOpen && (
        <DeskPane title="Dear operators" onClose={() => setOpen(false)}>
          Hello
        </DeskPane>
      )}
    </>
  );
}

test.each([
  () => fireEvent.keyDown(document.activeElement!, { key: 'Escape' }),
  () => screen.getByRole('button', { name: 'Close' }).click(),
])('the focus begins at the title of a record, and returns to its row', async close => {
  render(<Desk />);
  const row = screen.getByRole('button', { name: 'Letter' });
  row.focus();
  await act(async () => row.click());
  expect(document.activeElement).toBe(screen.getByRole('heading', { name: 'Dear operators' }));
  await act(async () => void close());
  expect(document.activeElement).toBe(row);
});

import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { Page } from '#ui/layout/Sheet.tsx';
import { AudioArticle } from './AudioArticle.tsx';

function Episodes() {
  const [open, setOpen] = useState<string>();
  if (open) {
    return (
      <AudioArticle title={open} back="All episodes" onBack={() => setOpen(undefined)}>
        {open}
      </AudioArticle>
    );
  }
  return (
    <Page label="Episodes">
      {['Harbour', 'Rain'].map(title => (
        <h3 key={title}>
          <button type="button" onClick={() => setOpen(title)}>
            {title}
          </button>
        </h3>
      ))}
    </Page>
  );
}

test('an episode has the focus when it opens, and its title in the list when it closes', async () => {
  render(<Episodes />);
  const rain = screen.getByRole('button', { name: 'Rain' });
  rain.focus();
  fireEvent.click(rain);
  expect(document.activeElement).toBe(screen.getByRole('main', { name: 'Rain' }));
  fireEvent.keyDown(document.activeElement!, { key: 'Escape' });
  await waitFor(() => expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Rain' })));
});

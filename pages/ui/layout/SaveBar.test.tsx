import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { SaveBar } from './SaveBar.tsx';

const Page = ({ isUnsaved }: { isUnsaved: boolean }) => (
  <>
    <button type="button">Home</button>
    <form aria-label="Profile">
      {isUnsaved && (
        <SaveBar>
          <button type="button">Save</button>
        </SaveBar>
      )}
    </form>
  </>
);

test.each([
  ['Save', 'form'],
  ['Home', 'button'],
])('when all is saved, whoever was at “%s” is at the %s', async (name, role) => {
  const { rerender } = render(<Page isUnsaved />);
  screen.getByRole('button', { name }).focus();
  rerender(<Page isUnsaved={false} />);
  await expect.poll(() => document.activeElement).toBe(screen.getByRole(role));
});

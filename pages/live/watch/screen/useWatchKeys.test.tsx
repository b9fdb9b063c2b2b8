import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useWatchKeys } from './useWatchKeys.ts';

const toggleChat = vi.fn();

function Watching() {
  useWatchKeys({ c: toggleChat });
  return (
    <>
      <input type="range" />
      <input type="text" />
    </>
  );
}

test('single letters work after the volume was moved, once however long they are held, and not while somebody writes', () => {
  render(<Watching />);
  fireEvent.keyDown(screen.getByRole('textbox'), { key: 'c' });
  expect(toggleChat).not.toHaveBeenCalled();
  fireEvent.keyDown(screen.getByRole('slider'), { key: 'c' });
  fireEvent.keyDown(screen.getByRole('slider'), { key: 'c', repeat: true });
  expect(toggleChat).toHaveBeenCalledOnce();
});

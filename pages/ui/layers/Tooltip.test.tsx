import { fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TooltipRegion } from './Tooltip.tsx';

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true }));
afterEach(() => void vi.useRealTimers());

test('a tooltip stays away from what was pressed until the pointer comes back', async () => {
  render(
    <>
      <button type="button" data-tooltip="All your chats">
        <i>Chats</i>
      </button>
      <p>Page</p>
      <TooltipRegion />
    </>,
  );
  const chats = screen.getByText('Chats');
  fireEvent.pointerOver(chats);
  await vi.advanceTimersByTimeAsync(500);
  await screen.findByText('All your chats');

  fireEvent.pointerDown(chats);
  fireEvent.pointerOver(chats);
  await vi.advanceTimersByTimeAsync(2_000);
  expect(screen.queryByText('All your chats')).toBeNull();

  fireEvent.pointerOver(screen.getByText('Page'));
  fireEvent.pointerOver(chats);
  await vi.advanceTimersByTimeAsync(500);
  await screen.findByText('All your chats');

  // What it says may come true, or to an end, meanwhile.
  delete screen.getByRole('button').dataset.tooltip;
  await expect.poll(() => screen.queryByText('All your chats')).toBeNull();
});

import { fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { WindowButtons } from './WindowButtons.tsx';

afterEach(() => vi.unstubAllGlobals());

test('asks the host once and says what came of it', async () => {
  const windowControl = vi.fn(async () => ({ ok: true, maximized: true }));
  vi.stubGlobal('zuvanDesktop', { windowControl, isWindowMaximized: async () => false });
  render(<WindowButtons />);
  const maximize = screen.getByRole('button', { name: 'Maximize' });
  fireEvent.click(maximize);
  fireEvent.click(maximize);
  await screen.findByRole('button', { name: 'Restore' });
  expect(screen.getByRole('status').textContent).toBe('Window maximized.');
  expect(windowControl.mock.calls).toEqual([['maximize']]);
  windowControl.mockRejectedValueOnce(new Error('gone'));
  fireEvent.click(screen.getByRole('button', { name: 'Close' }));
  await screen.findByText(/^Window controls are unavailable/);
});

test('a browser has buttons of its own', () => {
  expect(render(<WindowButtons />).container.innerHTML).toBe('');
});

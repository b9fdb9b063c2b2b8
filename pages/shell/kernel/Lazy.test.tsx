import { fireEvent, render, screen } from '@testing-library/react';
import { Suspense } from 'react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '../start/renderInShell.tsx';
import { Contained } from './Contained.tsx';
import { Awaited, Lazy } from './Lazy.tsx';

test('shows the component that is wanted now, and nothing before it is there', async () => {
  const loadGreeting = vi.fn(
    async () =>
      ({ name }: { name: string }) =>
        `Hello ${name}`,
  );
  const loadFarewell =
    async () =>
    ({ name }: { name: string }) =>
      `Bye ${name}`;
  const { container, rerender } = render(<Lazy load={loadGreeting} props={{ name: 'Ada' }} />);
  expect(container.textContent).toBe('');
  await screen.findByText('Hello Ada');
  rerender(<Lazy load={loadFarewell} props={{ name: 'Ada' }} />);
  await screen.findByText('Bye Ada');
  rerender(<Lazy load={loadGreeting} props={{ name: 'Ben' }} />);
  expect(container.textContent).toBe('Hello Ben');
  expect(loadGreeting).toHaveBeenCalledTimes(1);
});

test('a screen that could not load is there once it can, after "Try again"', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  let isOnline = false;
  const load = async () => {
    if (!isOnline) throw new Error('a planted fault');
    return () => 'The screen';
  };
  renderInShell(
    <Contained part="screen">
      <Suspense>
        <Awaited load={load} props={{}} />
      </Suspense>
    </Contained>,
  );
  const retry = await screen.findByRole('button', { name: 'Try again' });
  isOnline = true;
  fireEvent.click(retry);
  await screen.findByText('The screen');
});

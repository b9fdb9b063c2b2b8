import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { Lazy } from './Lazy.tsx';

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

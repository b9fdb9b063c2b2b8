import { renderHook, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useLate } from './useLate.ts';

const Toasts = () => null;

test('what could not be loaded once comes with the next wish', async () => {
  const load = vi.fn(async () => Toasts).mockRejectedValueOnce(new Error('Offline'));
  const { result, rerender } = renderHook(({ wish }) => useLate(wish, load), { initialProps: { wish: 1 } });
  await waitFor(() => expect(load).toHaveBeenCalledOnce());
  expect(result.current).toBeUndefined();
  rerender({ wish: 2 });
  await waitFor(() => expect(result.current).toBe(Toasts));
});

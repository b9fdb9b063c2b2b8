import { act, render, waitFor } from '@testing-library/react';
import { useRef } from 'react';
import { expect, test, vi } from 'vitest';
import type { PlacedAd } from '#business/ads/placedAd.ts';
import { placedAdService } from '#business/ads/placedAdService.ts';
import * as nearView from '#ui/lists/useNearView.ts';
import { useAdAmong } from './useAdAmong.ts';

const ad = { deliveryId: crypto.randomUUID(), headline: 'It sings' } as PlacedAd;
const posts = ['a', 'b', 'c', 'd', 'e', 'f', 'g', 'h', 'i', 'j'];

function List({ ids }: { ids: readonly string[] }) {
  const end = useRef<HTMLElement>(null);
  const rows = useAdAmong(
    ids.map(id => ({ id })),
    end,
  );
  return (
    <>
      <ul>
        {rows.map(({ id }, index) => (
          <li key={id} aria-posinset={index + 1}>
            {id}
          </li>
        ))}
      </ul>
      <footer ref={end} />
    </>
  );
}

test('an ad moves no post that somebody reads, and stays behind the one that it came after', async () => {
  vi.spyOn(placedAdService, 'read').mockResolvedValue({ ok: true, data: ad });
  const watch = vi.spyOn(nearView, 'watchNearness').mockReturnValue(() => {});
  const { container, rerender } = render(<List ids={posts} />);
  await waitFor(() => expect(watch).toHaveBeenCalled());
  const [pushed, , tell] = watch.mock.lastCall!;
  expect(pushed.textContent).toBe('i');
  act(() => tell(true));
  expect(container.textContent).toBe('abcdefghij');
  act(() => tell(false));
  expect(container.textContent).toBe('abcdefghadij');
  rerender(<List ids={['new', ...posts]} />);
  expect(container.textContent).toBe('newabcdefghadij');
  vi.restoreAllMocks();
});

import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { serverClock } from '#core/backend/serverClock.ts';
import { failure } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { productLibraryService } from './productLibraryService.ts';
import { SavedProductsScreen } from './SavedProductsScreen.tsx';

test('collections stay in sight for as long as nobody can read them again', async () => {
  vi.useFakeTimers();
  vi.spyOn(serverClock, 'now').mockImplementation(() => Date.now());
  const gifts = { id: crypto.randomUUID(), name: 'Gifts', itemCount: 2, selected: false };
  const data = { collections: [gifts], libraryVersion: 1, allSavedCount: 2 } as never;
  vi.spyOn(productLibraryService, 'listSaved').mockResolvedValue(failure('NETWORK'));
  vi.spyOn(productLibraryService, 'listCollections')
    .mockResolvedValue(failure('NETWORK'))
    .mockResolvedValueOnce({ ok: true, data: { data, until: Date.now() + 30_000 } });
  renderInShell(<SavedProductsScreen />);
  for (const seconds of [0, 26, 5]) await act(() => vi.advanceTimersByTimeAsync(seconds * 1_000));
  expect(productLibraryService.listCollections).toHaveBeenCalledTimes(2);
  screen.getByRole('button', { name: /^Gifts/ });
});

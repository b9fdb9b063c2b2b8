import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from './store.ts';
import { useStoreValue } from './useStoreValue.ts';

test('draws again only when the selected part changes', () => {
  const store = createStore({ names: ['Ada', 'Grace'], unread: 0 });
  const draw = vi.fn(() => useStoreValue(store, ({ names }) => names.map(name => name.toUpperCase())));
  const { result } = renderHook(draw);
  act(() => store.update(value => ({ ...value, unread: 1 })));
  expect(draw).toHaveBeenCalledTimes(1);
  act(() => store.update(value => ({ ...value, names: ['Ada'] })));
  expect(result.current).toEqual(['ADA']);
});

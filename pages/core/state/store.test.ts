import { expect, test, vi } from 'vitest';
import { createStore } from './store.ts';

test('tells listeners about each change until they leave', () => {
  const store = createStore({ count: 1 });
  const listener = vi.fn();
  const leave = store.subscribe(listener);
  store.update(({ count }) => ({ count: count + 1 }));
  store.update(current => current);
  expect(listener.mock.calls).toEqual([[{ count: 2 }]]);
  leave();
  store.set({ count: 3 });
  expect(listener).toHaveBeenCalledTimes(1);
  expect(store.getSnapshot()).toEqual({ count: 3 });
});

import { expect, test, vi } from 'vitest';
import { createRefresh } from './createRefresh.ts';

test('runs again when asked to after it has failed once', async () => {
  const refresh = vi.fn().mockRejectedValueOnce(new Error('Its code could not be loaded.'));
  const ask = createRefresh(refresh, 0);
  await expect(ask()).rejects.toThrow();
  await ask();
  expect(refresh).toHaveBeenCalledTimes(2);
});

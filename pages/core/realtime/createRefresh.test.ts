import { expect, test, vi } from 'vitest';
import { createRefresh } from './createRefresh.ts';

test('whoever asks while it runs is answered once it has run again, however many they are', async () => {
  const answers: (() => void)[] = [];
  const refresh = vi.fn(() => new Promise<void>(resolve => answers.push(resolve)));
  const ask = createRefresh(refresh);
  const hear = vi.fn();
  void ask();
  await expect.poll(() => answers).toHaveLength(1);
  for (const answer of [ask(), ask(), ask()]) void answer.then(hear);
  answers[0]!();
  await expect.poll(() => answers).toHaveLength(2);
  expect(hear).not.toHaveBeenCalled();
  answers[1]!();
  await expect.poll(() => hear.mock.calls).toHaveLength(3);
  expect(refresh).toHaveBeenCalledTimes(2);
});

test('runs again when asked to after it has failed once', async () => {
  const refresh = vi.fn().mockRejectedValueOnce(new Error('Its code could not be loaded.'));
  const ask = createRefresh(refresh);
  await expect(ask()).rejects.toThrow();
  await ask();
  expect(refresh).toHaveBeenCalledTimes(2);
});

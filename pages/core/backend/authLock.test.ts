import { expect, test } from 'vitest';
import { withAuthLock } from './authLock.ts';

test('runs one operation at a time and gives up waiting, never working', async () => {
  const order: string[] = [];
  const { promise: held, resolve: release } = Promise.withResolvers<void>();
  const { promise: begun, resolve: begin } = Promise.withResolvers<void>();
  const first = withAuthLock('lock:a', 10, async () => {
    order.push('first');
    begin();
    await held;
    order.push('first done');
  });
  await begun;
  await expect(withAuthLock('lock:a', 0, async () => order.push('at once'))).rejects.toMatchObject({
    isAcquireTimeout: true,
  });
  await expect(withAuthLock('lock:a', 10, async () => order.push('late'))).rejects.toThrow(
    'Authentication operation could not acquire its lock.',
  );
  const patient = withAuthLock('lock:a', 5_000, async () => order.push('patient'));
  release();
  await Promise.all([first, patient]);
  expect(order).toEqual(['first', 'first done', 'patient']);
  await expect(withAuthLock('lock:a', 10, () => Promise.reject(new Error('mine')))).rejects.toThrow('mine');
});

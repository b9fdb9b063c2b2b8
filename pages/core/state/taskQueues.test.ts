import { expect, test } from 'vitest';
import { createTaskQueues } from './taskQueues.ts';

test('tasks of one key wait for each other, also for one that fails', async () => {
  const order: string[] = [];
  const inTurn = createTaskQueues();
  const first = inTurn('ada', async () => {
    await Promise.resolve();
    order.push('first');
    throw new Error('failed');
  });
  const second = inTurn('ada', async () => void order.push('second'));
  await inTurn('ben', async () => void order.push('elsewhere'));
  await expect(first).rejects.toThrow('failed');
  await second;
  expect(order).toEqual(['elsewhere', 'first', 'second']);
});

/*
 * Collects the events of operations that resolve, reject or throw, and compares the request id
 * each one carried.
 */
import { expect, test } from 'vitest';
import { createObservability, type ObservabilityEvent } from './observability.ts';

test('operations answer what they answer, and are told under the request that began them', async () => {
  const observability = createObservability();
  const events: ObservabilityEvent[] = [];
  observability.subscribe(event => events.push(event));
  const failure = new Error('refused');
  const reading = observability.runWithRequestId('request-1', async () => {
    const balance = observability.runOperation('balance.read', { surface: 'creator' }, async () => 3);
    const refused = observability.runOperation('payout.read', {}, () => Promise.reject(failure));
    return [await balance, await refused.catch(error => error)];
  });
  // By now the async function has run to its first await, so both operations have taken their id.
  // The outer id, here none, is already restored, and a new UUID comes back.
  expect(observability.getRequestId()).not.toBe('request-1');
  expect(await reading).toEqual([3, failure]);
  expect(() =>
    observability.runOperation('drawing', {}, () => {
      // A synchronous throw skips the promise branch: it is told as an error, then raised again.
      throw failure;
    }),
  ).toThrow(failure);
  expect(events.map(({ operation, severity, requestId }) => [operation, severity, requestId === 'request-1'])).toEqual([
    ['balance.read', 'info', true],
    ['payout.read', 'error', true],
    ['drawing', 'error', false],
  ]);
});

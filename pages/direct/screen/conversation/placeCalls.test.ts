import { expect, test } from 'vitest';
import type { DirectCallRecord } from '#voice/calls/directCallRecord.ts';
import { placeCalls } from './placeCalls.ts';

const call = (startedAt: string) => ({ id: startedAt, startedAt }) as DirectCallRecord;
const message = (createdAt: string) => ({ id: createdAt, createdAt });

test('the first call of a day begins it, wherever the messages stand', () => {
  const calls = ['2026-03-01T12:00', '2026-03-02T08:00', '2026-03-02T08:30', '2026-03-02T10:00', '2026-03-03T09:00'];
  const { before, last } = placeCalls(
    calls.map(call),
    ['2026-03-01T11:00', '2026-03-02T09:00', '2026-03-02T11:00'].map(message),
    { hasOlder: false, hasNewer: false },
  );
  const placed = [...before.values(), last].map(group => group.map(({ call, startsDay }) => [call.id, startsDay]));
  expect(placed).toEqual([
    [
      [calls[0], false],
      [calls[1], true],
      [calls[2], false],
    ],
    [[calls[3], false]],
    [[calls[4], true]],
  ]);
});

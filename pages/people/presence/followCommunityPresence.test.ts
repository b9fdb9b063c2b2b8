import { expect, test } from 'vitest';
import { normaliseCommunityPresence } from './followCommunityPresence.ts';

const now = Date.parse('2026-03-31T12:00:00Z');
const entry = (userId: unknown, status: string, age: number) => ({
  userId,
  status,
  lastSeen: new Date(now - age * 1_000).toISOString(),
});

test('whoever has spoken up lately is there, as their last word says', () => {
  const entries = [
    entry('two windows', 'idle', 40),
    entry('two windows', 'dnd', 10),
    entry('hidden', 'offline', 0),
    entry('gone', 'online', 121),
    entry(7, 'online', 0),
    { userId: 'timeless', status: 'online' },
    null,
  ];
  expect([...normaliseCommunityPresence(entries, now)]).toEqual([['two windows', 'dnd']]);
});

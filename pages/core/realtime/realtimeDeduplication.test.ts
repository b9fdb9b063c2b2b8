import { expect, test } from 'vitest';
import {
  buildRealtimeEventId,
  createInsertDeduper,
  createRealtimeEventDeduper,
  isRecentTimestamp,
  type RealtimeMessageEvent,
} from './realtimeDeduplication.ts';

const event = (type: RealtimeMessageEvent['type'], second: number | null): RealtimeMessageEvent => {
  const serverTimestamp = second === null ? '' : new Date(second * 1000).toISOString();
  const rest = { type, communityId: 'c', channelId: 'ch', messageId: 'm', serverTimestamp, sequence: null };
  return { ...rest, eventId: buildRealtimeEventId(rest) };
};

test('a message counts once, by its own id or by its sender’s', () => {
  const { shouldProcessInsert } = createInsertDeduper(2);
  expect(shouldProcessInsert({ id: 'a', clientMessageId: 'x' })).toBe(true);
  expect(shouldProcessInsert({ id: 'a' })).toBe(false);
  expect(shouldProcessInsert({ id: 'b', clientMessageId: 'x' })).toBe(false);
  expect(['b', 'c', 'a'].map(id => shouldProcessInsert({ id }))).toEqual([true, true, true]);
});

test('drops events that something newer has overtaken', () => {
  const deduper = createRealtimeEventDeduper();
  const judge = (next: RealtimeMessageEvent) => {
    const verdict = deduper.shouldProcessEvent(next);
    return verdict.shouldProcess || verdict.reason;
  };
  expect(judge(event('message:new', 10))).toBe(true);
  expect(judge(event('message:new', 10))).toBe('duplicate_event');
  expect(judge(event('message:update', 9))).toBe('older_than_current');
  expect(judge(event('message:update', null))).toBe(true);
  deduper.clear();
  expect(judge(event('message:delete', 20))).toBe(true);
  expect(judge(event('message:update', 30))).toBe('older_than_delete');
});

test('names an event by everything that tells it from others', () => {
  expect(event('message:update', null).eventId).toBe('message:update:c:ch:m:unknown-timestamp:no-sequence:no-client');
  expect(buildRealtimeEventId({ ...event('message:new', 0), sequence: 4, clientMessageId: 'x' })).toBe(
    'message:new:c:ch:m:1970-01-01T00:00:00.000Z:seq-4:client-x',
  );
});

test.each([
  [0, 100, false],
  [100, 1_299, true],
  [100, 1_300, false],
])('%i is recent at %i: %s', (time, now, expected) => {
  expect(isRecentTimestamp(time, now)).toBe(expected);
});

import { expect, test } from 'vitest';
import { createMessageModerationFilterService } from './messageModerationFilterService.ts';

test('people can talk fast, but not flood a channel', () => {
  let time = 0;
  const filter = createMessageModerationFilterService(() => time);
  const say = (body: string, scope = 'general') => {
    const { allowed } = filter.checkMessage('sky', body, scope);
    if (allowed) filter.recordMessageSent('sky', scope);
    return allowed;
  };
  const said = (count: number, body: (index: number) => string) =>
    Array.from({ length: count }, (_, index) => say(body(index))).filter(Boolean).length;

  expect(said(20, index => `${index}`)).toBe(12);
  expect(say('Elsewhere', 'random')).toBe(true);
  time += 10_000;
  expect(said(8, () => 'Buy now')).toBe(5);
  time += 30_000;
  expect(say('buy now ')).toBe(true);
  const rules = filter.getRecentBlockedItems('sky').map(item => item.rule);
  expect([rules.length, new Set(rules)]).toEqual([11, new Set(['repeated_message', 'too_many_messages'])]);
  expect(filter.getRecentBlockedItems('sea')).toEqual([]);
});

import { expect, test } from 'vitest';
import { limitMarksInReplies } from './limitMarksInReplies.ts';

test('other people’s names come without piles of marks', async () => {
  const answer = [{ display_name: `A${'\u0301'.repeat(99)}da` }];
  const send = limitMarksInReplies(async () =>
    Response.json(answer, { status: 206, headers: { 'content-range': '0-0/1' } }),
  );
  const reply = await send('/profiles');
  expect([reply.status, reply.headers.get('content-range')]).toEqual([206, '0-0/1']);
  expect(await reply.json()).toEqual([{ display_name: 'A\u0301\u0301\u0301da' }]);
});

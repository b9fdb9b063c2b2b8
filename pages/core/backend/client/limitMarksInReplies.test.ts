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

test('an answer without content stays an answer, whatever type it names', async () => {
  const headers = { 'content-type': 'application/json; charset=utf-8' };
  const send = limitMarksInReplies(async () => new Response(null, { status: 204, headers }));
  expect((await send('/rpc/mark_read')).status).toBe(204);
});

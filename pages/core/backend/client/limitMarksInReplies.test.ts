import { expect, test } from 'vitest';
import { limitMarksInReplies } from './limitMarksInReplies.ts';

test('other people’s names come without piles of marks, and turn nothing around', async () => {
  const answer = [{ display_name: `A${'\u0301'.repeat(99)}da\u202e`, body: '\u202e"name":"\u202e' }];
  const send = limitMarksInReplies(async () =>
    Response.json(answer, { status: 206, headers: { 'content-range': '0-0/1' } }),
  );
  const reply = await send('/profiles');
  expect([reply.status, reply.headers.get('content-range')]).toEqual([206, '0-0/1']);
  expect(await reply.json()).toEqual([{ ...answer[0], display_name: 'A\u0301\u0301\u0301da' }]);
});

test('an answer without content stays an answer, whatever type it names', async () => {
  const headers = { 'content-type': 'application/json; charset=utf-8' };
  const send = limitMarksInReplies(async () => new Response(null, { status: 204, headers }));
  expect((await send('/rpc/mark_read')).status).toBe(204);
});

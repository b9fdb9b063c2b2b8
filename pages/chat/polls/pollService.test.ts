import type { SupabaseClient } from '@supabase/supabase-js';
import { expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { checkPollDraft } from './pollDraft.ts';
import { type PollRecord, readPollRecord } from './pollRecord.ts';
import { createPollService } from './pollService.ts';

const world = openSmallWorld({ each: true });

const lunch = { question: ' Where? ', options: ['Here', 'There', ' '], allowMultiple: false };
const later = new Date(Date.now() + 60_000).toISOString();

const serviceOf = (client: SupabaseClient) => createPollService({ ...sampleBackend(client), refreshPause: 100 });
const votesOf = ({ options }: PollRecord) => options.map(({ voteCount, votedByCurrentUser: own }) => [voteCount, own]);

async function createPoll(draft = lunch): Promise<PollRecord> {
  const place = { target_community_id: small.community, target_channel_id: small.general };
  const sent = await call(world.ben, 'send_text_message_idempotent', { ...place, message_body: 'Lunch' });
  const [message] = sent as [{ id: string }];
  return dataOf(await serviceOf(world.ben).create({ ...draft, messageId: message.id }));
}

test.each([
  ['no question', { question: ' ' }, false],
  ['one option', { options: ['Yes', ' '] }, false],
  ['the same option twice', { options: ['Yes', 'yes', 'No'] }, false],
  ['a time that has passed', { closesAt: '2020-01-01T00:00:00Z' }, false],
  ['no time at all', { closesAt: 'soon' }, false],
  ['a later time', { closesAt: later }, true],
  ['eleven options', { options: 'abcdefghijk'.split('') }, true],
])('a draft with %s', (_, changes, isSound) => {
  const checked = checkPollDraft({ ...lunch, ...changes });
  expect(checked.ok).toBe(isSound);
  expect(checked.ok && checked.data.options.length).toSatisfy(count => !count || count <= 10);
});

test('people see each other’s votes, with few requests for many of them', async () => {
  const poll = await createPoll();
  expect(poll).toMatchObject({ question: 'Where?', options: [{ text: 'Here' }, { text: 'There' }] });
  const [here, there] = poll.options;
  const ada = serviceOf(world.ada);
  const seen: PollRecord[] = [];
  const leave = serviceOf(world.ben).subscribe(poll, state => seen.push(state));
  await vi.waitFor(() => expect(world.joinedTopics()).toHaveLength(1));

  let shown = poll;
  for (const option of [here!, there!, here!, here!, there!]) {
    shown = dataOf(await ada.toggleVote(shown, option.id));
  }
  expect(votesOf(shown)).toEqual([
    [0, false],
    [1, true],
  ]);
  await vi.waitFor(() =>
    expect(votesOf(seen.at(-1)!)).toEqual([
      [0, false],
      [1, false],
    ]),
  );
  expect(world.countRequests('rpc/get_poll_state')).toBeLessThanOrEqual(3);
  await ada.toggleVote(shown, there!.id);
  await vi.waitFor(() => expect(seen.at(-1)!.options.map(({ voteCount }) => voteCount)).toEqual([0, 0]));
  const closed = dataOf(await serviceOf(world.ben).close(poll));
  expect(await ada.toggleVote(closed, here!.id)).toMatchObject({ error: { code: 'POLL_CLOSED' } });
  await vi.waitFor(() => expect(seen.at(-1)).toHaveProperty('closedAt'));
  leave();
  await vi.waitFor(() => expect(world.joinedTopics()).toEqual([]));
});

test.each([
  ['counts', ['rpc/toggle_poll_vote'], true],
  ['is not taken back by the next press', ['rpc/toggle_poll_vote', 'rpc/get_poll_state'], false],
])('a vote whose answer got lost %s', async (_, lost, isKnown) => {
  const poll = await createPoll();
  const [here, there] = poll.options;
  const ada = serviceOf(world.ada);
  const mends = lost.map(route => world.trouble.loseReply(route));
  const first = await ada.toggleVote(poll, here!.id);
  for (const mend of mends) mend();
  expect(first.ok).toBe(isKnown);
  expect(votesOf(dataOf(isKnown ? first : await ada.toggleVote(poll, here!.id)))).toEqual([
    [1, true],
    [0, false],
  ]);
  expect(votesOf(dataOf(await ada.toggleVote(poll, there!.id)))).toEqual([
    [0, false],
    [1, true],
  ]);
});

test('a press does what it says, also when the vote was cast already', async () => {
  const poll = await createPoll();
  const option = poll.options[0]!;
  const voted = dataOf(await serviceOf(world.ada).toggleVote(poll, option.id));
  expect(votesOf(dataOf(await serviceOf(world.ada).toggleVote(poll, option.id)))[0]).toEqual([1, true]);
  for (let press = 0; press < 2; press++) {
    expect(votesOf(dataOf(await serviceOf(world.ada).toggleVote(voted, option.id)))[0]).toEqual([0, false]);
  }
});

test('an answer is read as far as it is sound', () => {
  const option = { id: 'o', text: 'Yes', position: 0, voteCount: -1, votedByCurrentUser: 1 };
  const answer = {
    id: 'p',
    messageId: 'm',
    question: 'Q',
    createdAt: 'now',
    closesAt: null,
    options: [option, { id: 7 }],
  };
  expect(readPollRecord(answer)).toEqual({
    id: 'p',
    messageId: 'm',
    question: 'Q',
    allowMultiple: false,
    createdAt: 'now',
    options: [{ ...option, voteCount: 0, votedByCurrentUser: false }],
  });
  expect(readPollRecord({ ...answer, options: undefined })).toBeUndefined();
});

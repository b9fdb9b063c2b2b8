/*
 * Checks who is led to a message and which refusal others get. One real message is sent into a
 * sample world before the tests, and each case changes a single part of a request that would
 * otherwise succeed, so the refusal can be traced to that part. Requests go out as Ben, while Ada
 * owns the community and wrote the message.
 */
import { beforeAll, expect, test } from 'vitest';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { sampleChannel, sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { messageLinkResolver } from './messageLinkResolver.ts';

const ben = smallPeople.ben.id;
/**
 * A well-formed id that belongs to nothing, so it passes the check of the format and fails at a
 * later one.
 */
const nowhere = '3f2b8c1a-5d4e-4f60-9a7b-0c1d2e3f4a5b';
const channels = [
  sampleChannel(small.general),
  sampleChannel(small.news),
  sampleChannel(small.backRoom, { isPrivate: true, publicReadEnabled: false }),
];
const community = sampleCommunity({
  id: small.community,
  ownerId: smallPeople.ada.id,
  categories: [{ id: 'talk', name: 'Talk', channels }],
});
/**
 * The membership is what sets this apart from `community`; the case of the private channel uses
 * the one without it.
 */
const asMember: WorkspaceCommunity = { ...community, currentUserMembershipUserId: ben };

const world = openSmallWorld();
let messageId: string;

beforeAll(async () => {
  const place = { target_community_id: small.community, target_channel_id: small.general };
  const { data } = await world.ada.rpc('send_text_message_idempotent', { ...place, message_body: 'Hello' });
  messageId = data[0].id;
});

/**
 * A function, because messageId has no value until beforeAll has run.
 */
const link = () => ({
  communityId: small.community,
  channelId: small.general,
  messageId,
  communities: [asMember],
  currentUserId: ben,
  blockedUserIds: [] as string[],
});
type Link = ReturnType<typeof link> & { localMessage?: { authorId: string; deletedAt?: string } };

test('leads to a message that the backend confirms', async () => {
  expect(dataOf(await messageLinkResolver.resolve(link(), world.ben))).toEqual({
    community: asMember,
    channel: channels[0],
    target: { messageId },
  });
});

test('leads to a reply by way of the message that its thread hangs on', async () => {
  const place = { target_community_id: small.community, target_channel_id: small.general };
  const opening = { ...place, target_parent_message_id: messageId, thread_name: 'Hello' };
  const { data: thread } = await world.ben.rpc('open_or_create_thread', opening);
  const words = { message_body: 'Hi', target_client_message_id: 'hi' };
  const { data: reply } = await world.ben.rpc('send_thread_message', { target_thread_id: thread.id, ...words });
  const found = dataOf(await messageLinkResolver.resolve({ ...link(), messageId: reply.id }, world.ben));
  // The link names the reply alone; the message above it comes from the backend's row.
  expect(found.target).toEqual({ messageId, replyId: reply.id });
});

// Some codes stand for two situations, so a word of the message is compared too. "general" is no
// UUID and fails before any lookup. The channel for news is visible to Ben, but the message isn't
// in it, which only the backend's row reveals.
test.each<[code: string, reason: string, changes: Partial<Link>]>([
  ['MISSING_TARGET', 'incomplete', { messageId: '' }],
  ['MISSING_TARGET', 'invalid', { channelId: 'general' }],
  ['COMMUNITY_UNAVAILABLE', 'destination', { communityId: nowhere }],
  ['NON_MEMBER_PRIVATE', 'private', { channelId: small.backRoom, communities: [community] }],
  ['CHANNEL_UNAVAILABLE', 'private', { channelId: nowhere }],
  ['MESSAGE_UNAVAILABLE', 'message', { localMessage: { authorId: 'ada', deletedAt: '2030-01-01' } }],
  ['SERVER_DENIED', 'access', { messageId: nowhere }],
  ['SERVER_DENIED', 'does not match', { channelId: small.news }],
  ['BLOCKED_AUTHOR', 'blocked', { blockedUserIds: [smallPeople.ada.id] }],
])('%s: …%s…', async (code, reason, changes) => {
  const answer = await messageLinkResolver.resolve({ ...link(), ...changes }, world.ben);
  expect(answer).toMatchObject({ error: { code, message: expect.stringContaining(reason) } });
});

test('without a backend only the page’s own copy counts', async () => {
  const localMessage = { authorId: 'ada' };
  // The same request succeeds with the page's copy and fails without it on the next line. Null has
  // to be passed, since leaving the client out would bring in the default one.
  expect(await messageLinkResolver.resolve({ ...link(), localMessage }, null)).toMatchObject({ ok: true });
  expect(await messageLinkResolver.resolve(link(), null)).toMatchObject({ error: { code: 'MESSAGE_UNAVAILABLE' } });
});

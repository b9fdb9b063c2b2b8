/*
 * Runs the sender against a local sample backend in which Ada creates an invite and sends it to
 * her friend Cem. Friendship and invite are made anew before each test; `open` then builds a fresh
 * sender whose session and block list a test can change by hand. The tests cover repeated presses,
 * a retry after a dropped call, refusals that must leave no message behind, and an invite revoked
 * without the sender's knowledge.
 */
import { beforeEach, expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { createStore } from '#core/state/store.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { createDirectMessageApi } from '#direct/messages/directMessageApi.ts';
import { direct_messages } from '#local/backend/modules/direct/conversations.ts';
import { friendshipOf, friendships } from '#local/backend/modules/people/relations.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createFriendService } from '#people/relations/friendService.ts';
import type { CommunityInviteRecord } from './communityInvite.ts';
import { createCommunityInviteService } from './communityInviteService.ts';
import { createInviteFriendSender } from './inviteFriendSender.ts';
import { getInviteLink } from './inviteLink.ts';

const world = openSmallWorld({ each: true });
const { ada, cem, dora } = smallPeople;
const community = { id: small.community, visibility: 'public' } as const;

let invite: CommunityInviteRecord;
beforeEach(async () => {
  // The sender refuses whoever isn't among the refreshed friends, so without this row the
  // successful sends would end in `chooseCurrent`.
  world.db(friendships).insert(friendshipOf(ada.id, cem.id));
  const wishes = { communityId: small.community, maxUses: 5, days: 7, label: '' };
  invite = dataOf(await createCommunityInviteService(sampleBackend(world.ada)).createInvite(wishes));
});

function open() {
  const backend = sampleBackend(world.ada);
  // A plain object that sender and friend service share, so a test can end the session by setting
  // one field.
  const shell = { userId: ada.id, hasEnded: false };
  const blocked = createStore<readonly string[]>([]);
  const { send } = createInviteFriendSender({
    shell,
    blocked,
    friends: createFriendService(shell, { ...backend, blockedUserIds: blocked }),
    invites: createCommunityInviteService(backend),
    messages: createDirectMessageApi(backend),
  });
  const invitation = { community, invite, friendId: cem.id, text: 'Join us:' };
  return { shell, blocked, invitation, send };
}
const listSent = () => world.db(direct_messages).where({ author_id: ada.id });

test('two presses send one message, which holds the link', async () => {
  const { send, invitation } = open();
  // Both calls start before either has an answer, so the second has to join the first. The third
  // comes after success and must get the remembered answer.
  const answers = await Promise.all([send(invitation), send(invitation)]);
  answers.push(await send(invitation));
  const [conversation_id] = new Set(answers.map(dataOf));
  // The expected list has one element, so a second stored message would fail the match.
  expect(listSent()).toMatchObject([{ conversation_id, body: `Join us:\n${getInviteLink(invite.code)}` }]);
});

test('what failed can be sent again', async () => {
  const { send, invitation } = open();
  const mend = world.trouble.drop('rpc/send_direct_message_v3');
  expect(await send(invitation)).toMatchObject({ error: { category: 'network' } });
  mend();
  expect(await send(invitation)).toMatchObject({ ok: true });
});

type Opened = ReturnType<typeof open>;
test.each<[string, (opened: Opened) => unknown, string]>([
  ['somebody who is no friend', () => ({ friendId: dora.id }), 'chooseCurrent'],
  ['somebody blocked', ({ blocked }) => blocked.set([cem.id]), 'chooseCurrent'],
  ['a community that became secret', () => ({ community: { ...community, visibility: 'secret' } }), 'inactive'],
  ['another member’s link', () => ({ invite: { ...invite, createdBy: dora.id } }), 'inactive'],
  ['an account that has signed out', ({ shell }) => void Object.assign(shell, { hasEnded: true }), 'accountChanged'],
])('nothing goes out for %s', async (_, change, code) => {
  const opened = open();
  // A change either alters shared state in place or returns fields to lay over the invitation.
  // `Object.assign` ignores `undefined`, which is what the signed-out case returns.
  const changes = change(opened);
  expect(await opened.send(Object.assign(opened.invitation, changes))).toMatchObject({ error: { code } });
  expect(listSent()).toEqual([]);
});

test('a link that was revoked elsewhere stays here', async () => {
  const { send, invitation } = open();
  // `invite` was read before this and still looks active, so the refusal has to come from looking
  // its code up again.
  await createCommunityInviteService(sampleBackend(world.ada)).revokeInvite(invite.id);
  expect(await send(invitation)).toMatchObject({ error: { code: 'INVITE_REVOKED' } });
});

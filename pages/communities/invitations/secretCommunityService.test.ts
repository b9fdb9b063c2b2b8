/*
 * Follows invitations into a secret community through the service, with a local backend and a
 * separate client for each person. Before each test the sample community is made secret; Ada then
 * invites people by username, and others preview or accept with the code. The tests check that an
 * invitation works for one person and one time, that its notice comes and goes with it, and which
 * codes explain a refusal.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { users } from '#local/backend/core/accountTables.ts';
import { communities } from '#local/backend/modules/communities/communities.ts';
import { secret_community_invites } from '#local/backend/modules/communities/secretInvites.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createNotificationInboxClient } from '#notifications/inbox/notificationInboxClient.ts';
import { joinFeatures } from '#shell/kernel/featureSet.ts';
import { feature as notices } from '../notices.feature.ts';
import { createCommunityInviteService } from './communityInviteService.ts';
import { createSecretCommunityService } from './secretCommunityService.ts';

const world = openSmallWorld({ each: true });
beforeEach(() => {
  world.db(communities).update({ id: small.community }, { visibility: 'secret' });
});
/**
 * Builds a new service at each call, acting as the person named, so nothing is carried over
 * between calls except what the backend stores.
 */
const open = (name: keyof typeof smallPeople) => createSecretCommunityService(sampleBackend(world[name]));

async function invite(username: string): Promise<string> {
  const created = await open('ada').createInvite(small.community, username);
  // Throws the bare code, so that tests can expect a refusal with `rejects.toThrow`.
  if (!created.ok) throw new Error(created.error.code);
  return created.data.code;
}

test('lets in the one person who was invited, once', async () => {
  // Spaces and the `@` are cut before sending, which leaves `Cem`; the list at the end shows the
  // account's own spelling, `cem`.
  const code = await invite(' @Cem ');
  // Dora holds the right code but isn't the person invited, and gets the same answer as for a code
  // that has been used up.
  expect(await open('dora').previewInvite(code)).toMatchObject({ error: { code: 'SECRET_INVITE_INVALID' } });
  const shown = await open('cem').previewInvite(`zuvan://invite/${code}`);
  if (!shown.ok) throw new Error(shown.error.code);
  expect(shown.data).toMatchObject({ name: 'Small world', visibility: 'secret', secret: { warningVersion: '1' } });
  const accept = (userId: string) => open('cem').acceptInvite(code, shown.data, userId);
  // The session is Cem's, so accepting in Ada's name is refused. The next call still succeeds, so
  // the refusal hasn't used up the invitation.
  expect(await accept(smallPeople.ada.id)).toMatchObject({ error: { code: 'AUTH_REQUIRED' } });
  expect(await accept(smallPeople.cem.id)).toEqual({
    ok: true,
    data: { communityId: small.community, status: 'joined' },
  });
  expect(await accept(smallPeople.cem.id)).toMatchObject({ error: { code: 'SECRET_INVITE_INVALID' } });
  // An accepted invitation stays in its author's list.
  expect(await open('ada').listInvites(small.community)).toMatchObject({ data: [{ recipientUsername: 'cem' }] });
});

test('the invitation waits in the inbox of the person invited, until it is taken back', async () => {
  await invite('cem');
  const inbox = createNotificationInboxClient({ getClient: () => world.cem, features: joinFeatures([notices]) });
  const [item] = dataOf(await inbox.list(['system']));
  expect(item).toMatchObject({ localCopy: { kind: 'secretInvite', community: 'Small world' } });
  // The notice carries a link which the preview takes as it is, and which is of no use to Dora.
  const link = item!.context.deepLink!;
  expect(await open('cem').previewInvite(link)).toMatchObject({ data: { name: 'Small world' } });
  expect(await open('dora').previewInvite(link)).toMatchObject({ error: { code: 'SECRET_INVITE_INVALID' } });
  const [sent] = dataOf(await open('ada').listInvites(small.community));
  await open('ada').revokeInvite(sent!.id);
  expect(dataOf(await inbox.list(['system']))).toEqual([]);
  // After the block, inviting Cem still succeeds, or `invite` would throw, but no notice reaches
  // the inbox.
  await world.cem.rpc('block_user', { target_user_id: smallPeople.ada.id });
  await invite('cem');
  expect(dataOf(await inbox.list(['system']))).toEqual([]);
});

test('an invitation that the backend keeps doesn’t count as taken back', async () => {
  // Imitates the request that `rpc` returns, on which the service calls `setHeader` before
  // waiting. The answer is `false` without an error, which must still count as a failure.
  const answer = { setHeader: async () => ({ data: false, error: null }) };
  vi.spyOn(world.ada, 'rpc').mockReturnValueOnce(answer as never);
  // The id passed here doesn't matter, as the mock answers whatever is asked.
  expect(await open('ada').revokeInvite(small.community)).toMatchObject({
    error: { code: 'SECRET_INVITE_REVOKE_FAILED' },
  });
});

test('says what is in the way', async () => {
  await expect(invite('nobody')).rejects.toThrow('SECRET_INVITE_RECIPIENT_NOT_FOUND');
  await expect(invite('ben')).rejects.toThrow('SECRET_INVITE_RECIPIENT_ALREADY_MEMBER');
  const code = await invite('cem');
  world.db(users).update({ id: smallPeople.cem.id }, { email_confirmed_at: null });
  const obstacle = 'EMAIL_VERIFICATION_REQUIRED';
  // An unconfirmed email doesn't prevent the preview; it is reported inside it as the obstacle.
  expect(await open('cem').previewInvite(code)).toMatchObject({ data: { secret: { obstacle } } });
  // Unlike the missing confirmation, a date in the past makes the preview itself fail.
  world.db(secret_community_invites).update({ community_id: small.community }, { expires_at: '2020-01-01T00:00:00Z' });
  expect(await open('cem').previewInvite(code)).toMatchObject({ error: { code: 'SECRET_INVITE_EXPIRED' } });
  const wishes = { communityId: small.community, maxUses: 1, days: 1, label: '' };
  const standard = createCommunityInviteService(sampleBackend(world.ada));
  // The service for ordinary invites must not offer a way into a secret community.
  expect(await standard.createInvite(wishes)).toMatchObject({ ok: false });
});

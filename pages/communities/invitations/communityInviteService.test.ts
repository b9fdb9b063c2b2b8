import { afterEach, expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { emergencyKillSwitches } from '#core/flags/emergencyKillSwitches.ts';
import { communities } from '#local/backend/modules/communities/communities.ts';
import { community_invites } from '#local/backend/modules/communities/invites.ts';
import { community_rules } from '#local/backend/modules/communities/settings.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import type { InvitePreview } from './communityInvite.ts';
import { createCommunityInviteService, type InviteWishes } from './communityInviteService.ts';
import { getInviteLink } from './inviteLink.ts';

const world = openSmallWorld({ each: true });
afterEach(() => {
  vi.unstubAllGlobals();
});

const open = (name: keyof typeof smallPeople) => createCommunityInviteService(sampleBackend(world[name]));
const wishes: InviteWishes = { communityId: small.community, maxUses: 1, days: 7, label: ' Neighbours ' };

async function invite(): Promise<string> {
  const created = await open('ada').createInvite(wishes);
  if (!created.ok) throw new Error(created.error.code);
  return created.data.code;
}
async function preview(text: string): Promise<InvitePreview> {
  const found = await open('cem').previewInvite(text);
  if (!found.ok) throw new Error(found.error.code);
  return found.data;
}
const accept = (code: string, shown: InvitePreview) => open('cem').acceptInvite(code, shown, smallPeople.cem.id);

test('a link lets in as many people as it was made for, and its makers see how many came', async () => {
  const code = await invite();
  const shown = await preview(getInviteLink(code));
  expect(shown).toMatchObject({ name: 'Small world', memberCount: 3, rules: null });
  expect(await accept(code, shown)).toMatchObject({ ok: true, data: { status: 'joined' } });
  const { ok, ...answer } = await open('ada').listInvites(small.community);
  expect(answer).toMatchObject({ data: [{ label: 'Neighbours', creatorName: 'Ada', maxUses: 1, uses: 1 }] });
  expect(JSON.stringify(answer)).not.toContain(code);
  expect(await open('dora').previewInvite(code)).toMatchObject({ error: { code: 'INVITE_EXHAUSTED' } });
});

test('nobody invites or comes in while the service’s operators have turned invitations off', async () => {
  const code = await invite();
  const shown = await preview(code);
  emergencyKillSwitches.applyRemoteConfig({ disableInvites: true });
  const refusal = { error: { code: 'FEATURE_PAUSED' } };
  expect([await accept(code, shown), await open('ada').createInvite(wishes)]).toMatchObject([refusal, refusal]);
  emergencyKillSwitches.clearRemoteConfig();
  expect(await accept(code, shown)).toMatchObject({ ok: true });
});

test.each([
  [{ revoked_at: '2030-01-01T00:00:00Z', expires_at: '2020-01-01T00:00:00Z' }, 'INVITE_REVOKED'],
  [{ expires_at: '2020-01-01T00:00:00Z' }, 'INVITE_EXPIRED'],
  [{ uses: 1 }, 'INVITE_EXHAUSTED'],
  [{ code: 'another-code' }, 'INVITE_INVALID'],
])('an invitation with %j is refused: %s', async (changes, refusal) => {
  const code = await invite();
  const shown = await preview(code);
  world.db(community_invites).update({ code }, changes);
  expect(await open('cem').previewInvite(code)).toMatchObject({ error: { code: refusal } });
  expect(await accept(code, shown)).toMatchObject({ error: { code: refusal } });
});

test('a link that was shared before its community became secret lets nobody in', async () => {
  const code = await invite();
  const shown = await preview(code);
  world.db(communities).update({ id: small.community }, { visibility: 'secret' });
  expect(await accept(code, shown)).toMatchObject({ error: { code: 'INVITE_INVALID' } });
});

test('nobody accepts rules that they haven’t read', async () => {
  const rule = { community_id: small.community, title: 'Be kind', body: 'To everybody.', position: 0, required: true };
  world.db(communities).update({ id: small.community }, { rules_enabled: true, rules_version: '3' });
  const code = await invite();
  expect(await open('cem').previewInvite(code)).toMatchObject({ error: { code: 'RULES_UNAVAILABLE' } });
  world.db(community_rules).insert(rule);
  const shown = await preview(code);
  expect(shown.rules).toMatchObject({ version: '3', list: [{ title: 'Be kind' }] });
  world.db(community_rules).update({ title: 'Be kind' }, { body: 'To everybody, always.' });
  expect(await accept(code, shown)).toMatchObject({ error: { code: 'RULES_ACCEPTANCE_REQUIRED' } });
  expect(await accept(code, await preview(code))).toMatchObject({ ok: true });
});

test.each([
  [{ maxUses: 101 }, 'INVITE_LIMIT_INVALID'],
  [{ maxUses: 2.5 }, 'INVITE_LIMIT_INVALID'],
  [{ days: 0 }, 'INVITE_EXPIRY_INVALID'],
  [{ maxUses: null, days: null }, undefined],
])('creating a link with %j: %s', async (changes, refusal) => {
  const created = await open('ben').createInvite({ ...wishes, ...changes });
  expect(created.ok ? undefined : created.error.code).toBe(refusal);
});

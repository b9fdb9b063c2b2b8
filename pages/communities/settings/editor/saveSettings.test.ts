import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { stored_files } from '#local/backend/core/files/fileStore.ts';
import { communities } from '#local/backend/modules/communities/communities.ts';
import { community_rules } from '#local/backend/modules/communities/settings.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small } from '#local/backend/world/smallWorld.ts';
import { createCommunityBrandingService } from '../../branding/communityBrandingService.ts';
import { createCommunityService } from '../../community/communityService.ts';
import { describeCommunity } from '../../joined/createWorkspaceCommunity.ts';
import { createCommunityDiscoveryService } from '../../listing/communityDiscoveryService.ts';
import { mapCommunityRow } from '../../records/communityRecord.ts';
import { defaultTextSettings } from '../../records/communityTypeSettings.ts';
import { saveSettings } from './saveSettings.ts';
import { type DraftRule, readSettings, type SettingsDraft } from './settingsDraft.ts';

const world = openSmallWorld();

const community = () => world.db(communities).get(small.community)!;
const picture = (type = 'image/png') => new File([new Uint8Array(9)], 'picture', { type });

function save(changes: Partial<SettingsDraft>, byOthers = {}, rules?: readonly DraftRule[]) {
  const backend = sampleBackend(world.ada);
  const services = {
    branding: createCommunityBrandingService(backend),
    communities: createCommunityService(backend),
    discovery: createCommunityDiscoveryService(backend),
  };
  const shown = { ...describeCommunity(mapCommunityRow(community())), roles: [], members: [], categories: [] };
  const stored = readSettings(shown, rules);
  world.db(communities).update({ id: small.community }, byOthers);
  return saveSettings(services, small.community, { ...stored, ...changes }, stored);
}

test.each([
  ['the second picture is', '/banner/', 'failed'],
  ['the settings are', 'rpc/update_community_settings', 'failed'],
])('when %s refused, nothing has changed and no picture is left over', async (_, route, kind) => {
  const before = community();
  const mend = world.trouble.refuse(route, 400);
  const outcome = await save({ name: 'Other', icon: picture(), banner: picture() });
  mend();
  expect(outcome.kind).toBe(kind);
  expect(community()).toEqual(before);
  expect(world.db(stored_files).where()).toEqual([]);
});

test('a new picture stays when only the answer to it got lost', async () => {
  const mend = world.trouble.loseReply('rpc/update_community_settings');
  expect((await save({ icon: picture() })).kind).toBe('failed');
  mend();
  expect(community().icon_url).toMatch(/png$/);
  expect(world.db(stored_files).where()).toHaveLength(1);
});

test('a private community stays private, and keeps the rules that could not be read', async () => {
  world.db(communities).update({ id: small.community }, { visibility: 'private' });
  const rule = { title: 'Be kind', body: 'Always', required: true };
  world.db(community_rules).insert({ ...rule, community_id: small.community, position: 0 });
  expect(await save({ name: ' Small   town ', icon: picture() })).toMatchObject({ kind: 'saved', listing: undefined });
  expect(community()).toMatchObject({
    name: 'Small town',
    visibility: 'private',
    icon_url: expect.stringMatching(/png$/),
  });
  expect(world.db(community_rules).where()).toMatchObject([rule]);
});

test('what others save meanwhile stays', async () => {
  await save({ description: 'A town' }, { name: 'Big town', rules_version: '7' });
  expect(community()).toMatchObject({ name: 'Big town', rules_version: '7', description: 'A town' });
  const quiet = { ...defaultTextSettings, attachmentsEnabled: false };
  await save(
    { typeSettings: { ...defaultTextSettings, reactionsEnabled: false }, discoveryCategory: 'music' },
    { type_settings: quiet, discovery_join_policy: 'request' },
  );
  expect(community()).toMatchObject({
    type_settings: { ...quiet, reactionsEnabled: false },
    discovery_join_policy: 'request',
    category: 'music',
  });
});

test('a rule that others add while a picture is on its way stays', async () => {
  const rules = world.db(community_rules);
  const rule = { title: 'Be kind', body: 'Always', required: true };
  rules.delete({ community_id: small.community });
  rules.insert({ ...rule, community_id: small.community, position: 0 });
  const sent = world.countRequests('/icon/');
  const arrive = world.trouble.hold('/icon/');
  const known = { ...rule, id: 'known' };
  const saving = save({ icon: picture(), rules: [{ ...known, body: 'Every day' }] }, {}, [known]);
  await expect.poll(() => world.countRequests('/icon/')).toBeGreaterThan(sent);
  rules.insert({ ...rule, title: 'Be brief', community_id: small.community, position: 1 });
  arrive();
  await saving;
  expect(rules.where().map(({ title, body }) => `${title}: ${body}`)).toEqual([
    'Be kind: Every day',
    'Be brief: Always',
  ]);
});

test('strangers ask to join from now on, and nothing is said of Discover', async () => {
  const saved = await save({ visibility: 'public', discoveryJoinPolicy: 'request' });
  expect(saved).toMatchObject({ kind: 'saved', listing: undefined, record: { discoveryJoinPolicy: 'request' } });
  expect(community()).toMatchObject({ discovery_listed: false, discovery_join_policy: 'request' });
});

test('a community comes to Discover and leaves it again', async () => {
  const listed = { visibility: 'public', discoveryListed: true, discoveryCategory: 'music' } as const;
  const mend = world.trouble.refuse('rpc/set_community_discovery_listing', 400, { message: 'Not now.' });
  expect(await save({ ...listed, description: 'Hello' })).toMatchObject({
    kind: 'savedPartly',
    error: { code: 'DISCOVERY_LISTING_FAILED' },
  });
  mend();
  expect(community()).toMatchObject({ description: 'Hello', discovery_listed: false });
  expect(await save(listed)).toMatchObject({ listing: 'listed', record: { discoveryCategory: 'music' } });
  expect(community()).toMatchObject({ discovery_listed: true, category: 'music' });
  expect(await save({ discoveryListed: false })).toMatchObject({
    listing: 'unlisted',
    record: { discoveryListed: false },
  });
  expect(community().discovery_listed).toBe(false);
});

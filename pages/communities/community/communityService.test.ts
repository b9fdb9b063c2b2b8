import { describe, expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { channels, communities } from '#local/backend/modules/communities/communities.ts';
import { community_rules } from '#local/backend/modules/communities/settings.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { defaultCommunityTypeSettings } from '../records/communityTypeSettings.ts';
import { createCommunityReader } from './communityReader.ts';
import { createCommunityService } from './communityService.ts';

const world = openSmallWorld({ each: true });

const serviceOf = (name: keyof typeof smallPeople) => createCommunityService(sampleBackend(world[name]));
type Result = Awaited<ReturnType<ReturnType<typeof serviceOf>['createCommunity']>>;
const codeOf = (result: Result) => (result.ok ? 'ok' : result.error.code);
const dataOf = (result: Result) => (result.ok ? result.data : undefined);

describe('founding a community', () => {
  test('makes one community of repeated requests, with the channels of its template', async () => {
    const { createCommunity } = serviceOf('cem');
    const userId = smallPeople.cem.id;
    const wish = {
      name: '  Night   shift ',
      visibility: 'private',
      publicReadEnabled: true,
      templateId: 'study',
      requestedSlug: 'night-shift',
      creationRequestId: crypto.randomUUID(),
      expectedUserId: userId,
    } as const;
    const [first, second] = await Promise.all([createCommunity(wish), createCommunity(wish)]);
    expect(dataOf(first)).toMatchObject({
      name: 'Night shift',
      publicReadEnabled: false,
      templateId: 'study',
      publicSlug: 'night-shift',
    });
    expect(dataOf(second)?.id).toBe(dataOf(first)?.id);
    const listed = await createCommunityReader({ ...sampleBackend(world.cem), userId }).listCommunities();
    expect(listed.ok && listed.data.map(({ name }) => name)).toEqual(['Night shift']);
    const found = world.db(channels).where({ community_id: dataOf(first)!.id });
    expect(found.map(channel => channel.name)).toContain('questions');

    expect(codeOf(await createCommunity({ ...wish, name: 'Day shift' }))).toBe('COMMUNITY_CREATION_KEY_CONFLICT');
    expect(codeOf(await createCommunity({ ...wish, expectedUserId: smallPeople.ada.id }))).toBe('AUTH_REQUIRED');
  });

  test.each([
    ['P0001', 'create failed: EMAIL_VERIFICATION_REQUIRED', 'EMAIL_VERIFICATION_REQUIRED'],
    ['P0001', 'create failed: email_verification_required', 'COMMUNITY_TEMPLATE_FAILED'],
    ['ACCOUNT_SUSPENDED', '', 'ACCOUNT_SUSPENDED'],
    ['23505', 'SLUG_TAKEN', 'SLUG_TAKEN'],
    ['PGRST202', 'Could not find the function', 'COMMUNITY_SERVICE_UNAVAILABLE'],
  ])('tells of the refusal %s "%s" as %s', async (code, message, expected) => {
    world.trouble.refuse('rpc/create_addressed_community_v1', 400, { code, message });
    expect(codeOf(await serviceOf('cem').createCommunity({ name: 'Night shift' }))).toBe(expected);
  });
});

test('a backend that refuses a template is asked for the plain one', async () => {
  const route = 'rpc/create_addressed_community_v1';
  world.trouble.refuse(route, 400, { code: 'P0001', message: 'COMMUNITY_TEMPLATE_INVALID' });
  await serviceOf('cem').createCommunity({ name: 'Night shift', templateId: 'study' });
  expect(world.countRequests(route)).toBe(2);
});

describe('saving settings', () => {
  const elsewhere = 'https://pictures.example/old.png';

  test('leaves alone what was not changed', async () => {
    const before = world.db(communities).update(
      { id: small.community },
      {
        visibility: 'private',
        icon_url: elsewhere,
        rules_enabled: true,
        rules_version: '4',
      },
    )[0]!;
    const rule = { title: 'Be kind', body: 'Always.', required: true };
    world.db(community_rules).insert({ ...rule, community_id: small.community, position: 0 });
    const { updateCommunitySettings } = serviceOf('ada');
    const saved = await updateCommunitySettings({ id: small.community, name: 'Smaller', iconUrl: elsewhere });
    expect(dataOf(saved)).toMatchObject({ name: 'Smaller', iconUrl: elsewhere, visibility: 'private' });
    expect(world.db(communities).get(small.community)).toEqual({
      ...before,
      name: 'Smaller',
      public_read_enabled: false,
      type_settings: expect.objectContaining({ kind: 'text' }),
      updated_at: expect.any(String),
    });
    expect(world.db(community_rules).where({ community_id: small.community })).toMatchObject([rule]);
    expect(codeOf(await updateCommunitySettings({ id: small.community, bannerUrl: `${elsewhere}?new` }))).toBe(
      'VALIDATION_ERROR',
    );
  });

  test('saves nothing while the rules that would be sent back cannot be read', async () => {
    world.trouble.refuse('GET /rest/v1/community_rules', 500);
    const saved = await serviceOf('ada').updateCommunitySettings({ id: small.community, name: 'Smaller' });
    expect(codeOf(saved)).toBe('COMMUNITY_UPDATE_FAILED');
    expect(world.db(communities).get(small.community)?.name).toBe('Small world');
  });

  test('stores what a station asks of its listeners as the backend takes it', async () => {
    world.db(communities).update({ id: small.community }, { kind: 'radio' });
    const typeSettings = { ...defaultCommunityTypeSettings('radio'), listenerRules: 'Be kind.\n' };
    await serviceOf('ada').updateCommunitySettings({ id: small.community, typeSettings });
    expect(world.db(communities).get(small.community)?.type_settings).toMatchObject({ listenerRules: 'Be kind.' });
  });

  test('makes a community secret, and public again', async () => {
    for (const visibility of ['secret', 'public'] as const) {
      const saved = await serviceOf('ada').updateCommunitySettings({ id: small.community, visibility });
      expect(dataOf(saved)?.visibility).toBe(visibility);
    }
  });
});

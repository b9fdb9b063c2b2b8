import { describe, expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { channels, roles } from '#local/backend/modules/communities/communities.ts';
import { foundCommunity } from '#local/backend/modules/communities/founding.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import type { CommunitySection } from './communitySection.ts';
import { createCommunityStructureService } from './communityStructureService.ts';

const errorOf = (answer: ServiceResult) => (answer.ok ? 'ok' : answer.error.code);
const labels = (sections: readonly CommunitySection[]) => sections.map(section => section.label);

describe('on the backend', () => {
  const world = openSmallWorld();
  const open = () => createCommunityStructureService(sampleBackend(world.ada));

  test('categories come, change places and go; channels move within theirs', async () => {
    const service = open();
    const first = dataOf(await service.createTextCategory(small.community, ` ${'x'.repeat(90)}`));
    const second = dataOf(await service.createTextCategory(small.community, 'Second'));
    expect([first.name.length, second.position - first.position]).toEqual([80, 1]);
    expect(errorOf(await service.moveTextCategory(small.community, second.id, 'up'))).toBe('ok');
    expect(errorOf(await service.renameTextCategory(small.community, second.id, ' '))).toBe('VALIDATION_ERROR');
    expect(errorOf(await service.renameTextCategory(small.community, second.id, ' Talk '))).toBe('ok');
    for (const [position, id] of [small.general, small.news].entries()) {
      world.db(channels).update({ id }, { category_id: first.id, position });
    }
    expect(errorOf(await service.moveTextChannel(small.community, first.id, small.news, 'up'))).toBe('ok');
    expect(world.db(channels).get(small.news)?.position).toBe(0);
    expect(errorOf(await service.deleteTextCategory(small.community, first.id))).toBe('ok');
    const kept = await world.ada.from('channels').select('id').eq('category_id', second.id).order('position');
    expect(kept.data?.map(({ id }) => id)).toEqual([small.news, small.general]);
    const { data } = await world.ada.from('channel_categories').select('name, position');
    expect(data).toEqual([{ name: 'Talk', position: 0 }]);
  });

  test('what only this page knows is refused before anybody is asked', async () => {
    const before = world.countRequests('rpc/');
    const { moveTextChannel } = open();
    expect(errorOf(await moveTextChannel(small.community, 'local-1', 'local-2', 'up'))).toBe('CHANNEL_MOVED_MEANWHILE');
    expect(errorOf(await moveTextChannel(small.community, 'local-1', small.news, 'up'))).toBe(
      'CHANNEL_MOVED_MEANWHILE',
    );
    expect(world.countRequests('rpc/')).toBe(before);
  });

  test('a channel has one override for each role and permission', async () => {
    const { setChannelOverride, listChannelOverrides } = open();
    const roleId = world.db(roles).find({ community_id: small.community, system_key: 'member' })!.id;
    const override = {
      communityId: small.community,
      channelId: small.news,
      roleId,
      permission: 'viewChannel',
    } as const;
    for (const effect of ['deny', 'allow', 'inherit'] as const) {
      await setChannelOverride({ ...override, effect });
      const overrides = dataOf(await listChannelOverrides(small.community, small.news));
      expect(overrides.map(one => one.effect)).toEqual(effect === 'inherit' ? [] : [effect]);
    }
  });

  test('sections of a radio community', async () => {
    const { id } = foundCommunity(world.db, { kind: 'radio', owner_id: smallPeople.ada.id, name: 'Waves' });
    const service = open();
    const [programs, , hosts] = dataOf(await service.restoreDefaultSections(id, 'radio'));
    expect(errorOf(await service.updateSection(programs!, { isEnabled: false }))).toBe('SECTION_REQUIRED');
    expect(errorOf(await service.deleteSection(programs!))).toBe('SECTION_REQUIRED');
    await service.updateSection(programs!, { visibility: 'managers' });
    // Somebody else still has it before them as it was.
    const renamed = dataOf(await service.updateSection(programs!, { label: 'Shows' }));
    expect(renamed).toMatchObject({ label: 'Shows', visibility: 'managers' });
    expect(labels(dataOf(await service.moveSection(hosts!, 'up')))).toEqual([
      'Shows',
      'Hosts',
      'Schedule',
      'Listener chat',
    ]);
    expect(dataOf(await service.deleteSection(hosts!))).toBe(hosts!.id);
    expect(dataOf(await service.listSections(id, 'podcast'))).toEqual([]);
  });
});

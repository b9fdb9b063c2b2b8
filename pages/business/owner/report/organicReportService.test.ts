import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { business_organic_days, business_product_visitors } from '#local/backend/modules/business/organicMetrics.ts';
import { addKettle } from '#local/backend/world/addKettle.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { createOrganicReportService } from './organicReportService.ts';

const world = openSmallWorld();
const serviceOf = (name: 'ada' | 'ben') => createOrganicReportService(sampleBackend(world[name]));

test('the team reads how many came and from where, but never of so few that one could guess who', async () => {
  const organization_id = small.business;
  const count = (daysAgo: number, source: 'feed' | 'profile', count: number) => {
    const day = new Date(Date.now() - daysAgo * 86_400_000).toISOString().slice(0, 10);
    world.db(business_organic_days).insert({ organization_id, day, metric: 'visits', source, count });
  };
  count(0, 'feed', 100);
  count(1, 'profile', 99);
  count(20, 'feed', 1_000);
  const { totals, sources, links } = dataOf(await serviceOf('ada').read(organization_id, 7));
  expect([totals.visits, totals.clicks, sources.feed.visits, sources.profile.visits]).toEqual([199n, null, 100n, null]);
  expect(dataOf(await serviceOf('ada').read(organization_id, 30)).totals.visits).toBe(1_199n);
  expect(await serviceOf('ben').read(organization_id, 7)).toMatchObject({ error: { code: 'PERMISSION_DENIED' } });

  expect(links).toBeNull();
  const created = dataOf(await serviceOf('ada').createLinks(organization_id));
  expect(new Set(Object.values(created)).size).toBe(3);
  expect(dataOf(await serviceOf('ada').read(organization_id, 7)).links).toEqual(created);
});

test('whoever comes to a product counts once while they stay, and its team not at all', async () => {
  const product_id = addKettle(world.db);
  const day = new Date().toISOString().slice(0, 10);
  const place = { organization_id: small.business, day, metric: 'visits', source: 'profile' } as const;
  const visit = async (person: 'ada' | 'cem' | 'dora') => {
    const kettle = { target_business_slug: 'small-kettles', target_product_slug: 'kettle', target_country_code: null };
    await call(world[person], 'get_public_business_product_v2', kettle);
    return world.db(business_organic_days).find(place)?.count;
  };
  expect([await visit('ada'), await visit('cem'), await visit('cem'), await visit('dora')]).toEqual([
    undefined,
    1,
    1,
    2,
  ]);
  const came_at = new Date(Date.now() - 3_600_000).toISOString();
  world.db(business_product_visitors).update({ product_id }, { came_at });
  expect(await visit('cem')).toBe(3);
});

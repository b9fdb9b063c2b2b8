import { expect, test } from 'vitest';
import { live_kivo_support, monthStart } from '#local/backend/modules/creator/league.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { readCreatorGiftStatement } from './creatorGiftStatement.ts';
import { exportCreatorGiftCsv } from './exportCreatorGiftCsv.ts';

const world = openSmallWorld();
const { ada, ben, cem } = smallPeople;

test('what a creator was given belongs to them after two weeks, also when the period is shorter', async () => {
  for (const [daysAgo, points, { id: supporter_user_id }] of [
    [3, 1_000, ben],
    [10, 60, ben],
    [20, 500, cem],
  ] as const) {
    const created_at = new Date(Date.now() - daysAgo * 86_400_000).toISOString();
    const people = { creator_user_id: ada.id, supporter_user_id, month_start: monthStart() };
    world.db(live_kivo_support).insert({ ...people, points, created_at });
  }
  const read = (period: '7' | '30') => readCreatorGiftStatement(period, { getClient: () => world.ada });
  const held = { pendingMinor: 10_600, eligibleMinor: 5_000, paidMinor: 0 };
  expect(await read('7')).toMatchObject({ data: { ...held, receivedKivo: 1_000, supporterCount: 1 } });
  expect(await read('30')).toMatchObject({
    data: {
      ...held,
      receivedKivo: 1_560,
      supporterCount: 2,
      averageKivo: 520,
      tiers: [1, 1, 1, 0, 0],
      daily: [{ accrualMinor: 5_000 }, { accrualMinor: 600 }, { accrualMinor: 10_000, adjustmentMinor: 0 }],
      topSupporters: [{ publicSender: 'Ben', amountKivo: 1_060 }, { publicSender: 'Cem' }],
    },
  });
});

test('no title becomes a formula in a spreadsheet', () => {
  const counts = { spentKivo: 5, accrualMinor: 50, giftCount: 1, supporters: 1, chainLevel: 0, state: 'PENDING' };
  const stream = { sessionId: null, title: '=1+1 "tea"', date: '2026-12-01', ...counts };
  expect(exportCreatorGiftCsv({ streams: [stream] }).split('\n')).toEqual([
    '"stream","date","spentKivo","giftCount","creatorAccrualMinor","supporters","chainLevel","state","title"',
    '"","2026-12-01","5","1","50","1","0","PENDING","\'=1+1 ""tea"""',
  ]);
});

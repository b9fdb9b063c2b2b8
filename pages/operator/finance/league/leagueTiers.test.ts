import { expect, test } from 'vitest';
import { dataOf } from '#core/values/dataOf.ts';
import { monthStart } from '#local/backend/modules/creator/league.ts';
import { support_league_thresholds } from '#local/backend/modules/operator/finance/leagueThresholds.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { leagueTiers } from './leagueTiers.ts';

const world = openSmallWorld({ signedIn: 'dora' });

test('new tiers of the league leave the month that runs as it is', async () => {
  const before = dataOf(await leagueTiers.read());
  expect(await leagueTiers.schedule({ middle: 10, top: 10 }, 'Too few')).toMatchObject({ ok: false });
  expect(dataOf(await leagueTiers.schedule({ middle: 10, top: 20 }, 'Too few'))).toBe(monthStart(-1));
  expect(dataOf(await leagueTiers.read())).toEqual(before);

  world.db(support_league_thresholds).update({}, { month_start: monthStart() });
  expect(dataOf(await leagueTiers.read())).toEqual({ middle: 10, top: 20 });
});

test.each(['Recent MFA verification required', 'STEP_UP_REQUIRED'])('%s asks for a second factor', async message => {
  const mends = ['read_support_league_admin_v1', 'set_support_league_thresholds_v1'].map(name =>
    world.trouble.refuse(`rpc/${name}`, 403, { message }),
  );
  const wanted = { ok: false, error: { code: 'MFA_REQUIRED' } };
  expect(await leagueTiers.read()).toMatchObject(wanted);
  expect(await leagueTiers.schedule({ middle: 10, top: 20 }, 'Too few')).toMatchObject(wanted);
  for (const mend of mends) mend();
});

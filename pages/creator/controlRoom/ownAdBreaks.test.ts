import { beforeEach, expect, test } from 'vitest';
import type { AdFrequencyMode } from '#business/ads/inStreamAds.ts';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { createAdBreakService } from '#live/ads/adBreakService.ts';
import type { Services } from '#local/backend/core/module.ts';
import { runAdBreaks } from '#local/backend/modules/live/adBreaks.ts';
import { live_ad_breaks, startAdBreak } from '#local/backend/modules/live/ads.ts';
import { community_live_screen_sessions as streams } from '#local/backend/modules/live/shares.ts';
import { live_viewers } from '#local/backend/modules/live/viewers.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { showStream } from '#local/backend/world/showStream.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { createOwnAdBreaks } from './ownAdBreaks.ts';

const world = openSmallWorld({ each: true });
const agreedWorld = openSmallWorld({ agreed: true });
const minutesAgo = (count: number) => new Date(Date.now() - count * 60_000).toISOString();
let stream: string;
beforeEach(() => {
  stream = showStream(world.db, smallPeople.ada.id);
});

test('a broadcaster’s choice is kept, and their viewers see an ad that runs', async () => {
  const ada = createOwnAdBreaks(sampleBackend(world.ada));
  expect(dataOf(await ada.readAdPreference())).toBe('OFF');
  expect(dataOf(await ada.saveAdPreference('MANUAL_ONLY'))).toBe('MANUAL_ONLY');
  expect(dataOf(await ada.readAdPreference())).toBe('MANUAL_ONLY');
  startAdBreak(world.db, stream);
  expect(await createAdBreakService(sampleBackend(world.ben)).read(stream)).toMatchObject({ durationMs: 15_000 });
});

test('a choice is kept also where the backend calls the column of the broadcaster otherwise', async () => {
  for (const client of [agreedWorld.ada, agreedWorld.ben]) {
    const own = createOwnAdBreaks(sampleBackend(client));
    expect(dataOf(await own.readAdPreference())).toBe('OFF');
    for (const mode of ['MANUAL_ONLY', 'ONE_PER_HOUR'] as const) {
      expect(dataOf(await own.saveAdPreference(mode))).toBe(mode);
      expect(dataOf(await own.readAdPreference())).toBe(mode);
    }
  }
});

test.each<[AdFrequencyMode, number, number, number]>([
  ['OFF', 300, 300, 0],
  ['MANUAL_ONLY', 300, 300, 0],
  ['ONE_PER_HOUR', 50, 300, 0],
  ['ONE_PER_HOUR', 70, 50, 0],
  ['ONE_PER_HOUR', 70, 61, 1],
  ['TWO_PER_HOUR', 40, 31, 1],
])('%s, live for %i minutes, last ad %i minutes ago: %i more', async (mode, began, last, more) => {
  const { db } = world;
  dataOf(await createOwnAdBreaks(sampleBackend(world.ada)).saveAdPreference(mode));
  db(streams).update({ id: stream }, { started_at: minutesAgo(began) });
  const film = { media_url: '/live-ad-media/lighthouse.webm', advertiser_name: 'Lamps', duration_ms: 15_000 };
  db(live_ad_breaks).insert({ session_id: stream, ...film, started_at: minutesAgo(last) });
  await runAdBreaks.run({ db } as Services);
  expect(db(live_ad_breaks).size).toBe(1);
  db(live_viewers).insert({ session_id: stream, user_id: smallPeople.ben.id });
  await runAdBreaks.run({ db } as Services);
  expect(db(live_ad_breaks).size).toBe(1 + more);
});

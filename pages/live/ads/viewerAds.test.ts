/*
 * Checks an ad break from both sides. The first two tests run `createViewerAds` on fake timers
 * against a stub that answers every read with the same break, and look at what is reported and
 * when the store empties. The last one runs the service against the sample backend, which has to
 * refuse events that come too early or out of order by itself.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { channels } from '#local/backend/modules/communities/communities.ts';
import { live_ad_breaks, startAdBreak } from '#local/backend/modules/live/ads.ts';
import { community_live_screen_sessions as sessions } from '#local/backend/modules/live/shares.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { type AdBreak, createAdBreakService } from './adBreakService.ts';
import { createViewerAds } from './viewerAds.ts';

beforeEach(() => {
  vi.useFakeTimers();
  // `follow` listens on both objects and `look` reads `document.hidden`; bare event targets are
  // enough for that.
  vi.stubGlobal('document', Object.assign(new EventTarget(), { hidden: false }));
  vi.stubGlobal('window', new EventTarget());
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * The async form lets promises settle too, so `seconds(0)` is enough to get a pending report
 * through.
 */
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000);

/** A break of 15 seconds that the backend goes on telling of. */
function follow({ isRecorded = async () => true }: { isRecorded?: (kind: string) => Promise<boolean> } = {}) {
  const startedAtMs = performance.now();
  const times = { startedAtMs, skipAvailableAtMs: startedAtMs + 5_000, durationMs: 15_000 };
  const found: AdBreak = {
    id: 'b',
    mediaUrl: '/live-ad-media/a.webm',
    advertiserName: 'Lamps',
    ...times,
  };
  const record = vi.fn((_session: string, _break: string, kind: string) => isRecorded(kind));
  const adsOf = createViewerAds({ read: async () => found, record });
  const ads = adsOf('s');
  const stop = ads.follow();
  return { ads, adsOf, stop, told: () => record.mock.calls.map(([, , kind]) => kind) };
}

test('a break that somebody has skipped doesn’t come back, nor when they leave the stream and return', async () => {
  const { ads, adsOf, stop, told } = follow();
  await seconds(1);
  expect(ads.getSnapshot()).toMatchObject({ id: 'b' });
  ads.reportImpression();
  // Both repeated calls have to be ignored: the impression is already in `impressions`, and
  // `ending` holds the id before the first SKIP begins to wait.
  ads.reportImpression();
  ads.reportTerminal('SKIP');
  ads.reportTerminal('SKIP');
  await seconds(0);
  expect(told()).toEqual(['IMPRESSION', 'SKIP']);
  expect(ads.getSnapshot()).toBeNull();
  ads.reload();
  stop();
  // A second store for the same stream shares the `done` set of `adsOf`, so the stub's answer
  // shows nothing here either.
  const again = adsOf('s');
  again.follow();
  await seconds(1);
  expect([ads.getSnapshot(), again.getSnapshot()]).toEqual([null, null]);
});

test('the end of a film is told while its time is just over, and never without its beginning', async () => {
  // A refused impression is taken out of `impressions` again. COMPLETE then finds no beginning and
  // isn't sent.
  const unseen = follow({ isRecorded: async () => false });
  await seconds(1);
  unseen.ads.reportImpression();
  await seconds(0);
  unseen.ads.reportTerminal('COMPLETE');
  await seconds(15);
  expect(unseen.told()).toEqual(['IMPRESSION']);
  expect(unseen.ads.getSnapshot()).toBeNull();

  const seen = follow();
  await seconds(1);
  seen.ads.reportImpression();
  // The break is now 1 second over, within the 10 seconds of `grace`. As its impression is known,
  // it stays with `isOver` until the film reports its end.
  await seconds(15);
  expect(seen.ads.getSnapshot()).toMatchObject({ isOver: true });
  seen.ads.reportTerminal('COMPLETE');
  await seconds(0);
  expect(seen.told()).toEqual(['IMPRESSION', 'COMPLETE']);
  expect(seen.ads.getSnapshot()).toBeNull();
});

const world = openSmallWorld();

test('the backend shows a break to viewers alone, once each, and takes no end before its time', async () => {
  // This test moves a start by `Date.now()` and waits for a backend, so it takes back the fake
  // timers of `beforeEach`.
  vi.useRealTimers();
  const { ada } = smallPeople;
  const community_id = small.community;
  const { id: channel_id } = world.db(channels).insert({ community_id, name: 'stage', type: 'voice', position: 9 });
  const livekit_room_name = `community:${community_id}:voice:${channel_id}`;
  const place = { community_id, channel_id, livekit_room_name };
  const { id: session } = world.db(sessions).insert({ ...place, broadcaster_user_id: ada.id });
  const [own, viewer] = [
    createAdBreakService(sampleBackend(world.ada)),
    createAdBreakService(sampleBackend(world.ben)),
  ];
  expect(await viewer.read(session)).toBeNull();
  const { id } = startAdBreak(world.db, session);
  // Ada broadcasts this stream herself, so she gets no break.
  expect(await own.read(session)).toBeNull();
  const found = await viewer.read(session);
  expect(found).toMatchObject({ id, durationMs: 15_000 });
  expect(found!.skipAvailableAtMs - found!.startedAtMs).toBe(5_000);
  expect(await viewer.record(session, id, 'COMPLETE')).toBe(false);
  expect(await viewer.record(session, id, 'IMPRESSION')).toBe(true);
  // The impression is known by now, but the wait of 5 seconds isn't over.
  expect(await viewer.record(session, id, 'SKIP')).toBe(false);
  // Puts the start 6 seconds back instead of waiting for the 5 to pass.
  world.db(live_ad_breaks).update({ id }, { started_at: new Date(Date.now() - 6_000).toISOString() });
  expect(await viewer.record(session, id, 'SKIP')).toBe(true);
  expect(await viewer.read(session)).toBeNull();
});

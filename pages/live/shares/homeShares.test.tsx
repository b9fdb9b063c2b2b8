import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { featureFlagService } from '#core/flags/featureFlagService.ts';
import { createStore } from '#core/state/store.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { LiveNowBand } from '#feed/liveNow/LiveNowBand.tsx';
import { liveShares } from '#feed/liveNow/liveShares.ts';
import { channels } from '#local/backend/modules/communities/communities.ts';
import { user_follows } from '#local/backend/modules/people/relations.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { followedUsers } from '#people/relations/followedUsers.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { createDirectoryCount } from './directoryCount.ts';
import { homeShares } from './homeShares.ts';
import { createLiveScreenShareService } from './liveScreenShareService.ts';

const world = openSmallWorld({ signedIn: 'ada' });
afterEach(() => {
  featureFlagService.clearRuntimeOverrides();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('home shows a stream of somebody whom the person follows, with its picture', async () => {
  const { ada, ben } = smallPeople;
  const communityId = small.community;
  const { id: channelId } = world
    .db(channels)
    .insert({ community_id: communityId, name: 'stage', type: 'voice', position: 9 });
  world.db(user_follows).insert({ follower_id: ada.id, followed_id: ben.id });
  const own = createLiveScreenShareService(sampleBackend(world.ben));
  const livekitRoomName = `community:${communityId}:voice:${channelId}`;
  const { id } = dataOf(await own.upsertLiveShare({ communityId, channelId, livekitRoomName, title: 'Kettles' }));
  await world.ben.rpc('publish_feed_live_preview_v1', { target_session_id: id, jpeg_base64: '/9j/AAAA' });

  const followed = { ...createStore<readonly string[]>([ben.id]), setFollowed: vi.fn(), start: () => () => {} };
  const provides = [provide(liveShares, homeShares), provide(followedUsers, followed)];
  renderInShell(<LiveNowBand />, [{ name: 'sample', provides }]);
  const card = await screen.findByRole('button', { name: /Kettles/ });
  expect(card.textContent).toContain('Ben');
  await waitFor(() => expect(card.querySelector('img[src="data:image/jpeg;base64,/9j/AAAA"]')).not.toBeNull());

  act(() => {
    for (const key of ['feed_explainability', 'feed_preferences_v2'] as const) {
      featureFlagService.setRuntimeOverride(key, true);
    }
  });
  fireEvent.click(screen.getByRole('button', { name: 'Why am I seeing this?' }));
  screen.getByText('You follow this person.');
  const mend = world.trouble.refuse('rpc/save_feed_feedback', 503);
  fireEvent.click(screen.getByRole('button', { name: 'Not interested' }));
  expect(screen.queryByRole('button', { name: /Kettles/ })).toBeNull();
  await expect.poll(() => world.countRequests('save_feed_feedback')).toBe(1);
  mend();
  fireEvent.online(window);
  await expect.poll(() => homeShares.listVisibleLiveShares(12)).toEqual({ ok: true, data: [] });
});

test('the number of streams follows their news while somebody looks, and stays when there is no answer', async () => {
  vi.useFakeTimers();
  let tell = () => {};
  const leaveNews = vi.fn();
  vi.spyOn(homeShares, 'subscribeToVisibleLiveShares').mockImplementation(listener => {
    tell = listener;
    return leaveNews;
  });
  const answers = [3, null, 2];
  const ask = vi.fn(async () => {
    const count = answers.shift() ?? null;
    return count === null ? { ok: false as const, error: { code: 'NETWORK' } } : { ok: true as const, data: count };
  });
  const count = createDirectoryCount(ask);
  expect(ask).not.toHaveBeenCalled();
  const seen: number[] = [];
  const leave = count.subscribe(streams => seen.push(streams));
  await vi.advanceTimersByTimeAsync(1);
  expect(seen).toEqual([3]);
  tell();
  tell();
  await vi.advanceTimersByTimeAsync(5_000);
  expect(seen).toEqual([3, 2]);
  leave();
  expect(leaveNews).toHaveBeenCalledOnce();
  document.dispatchEvent(new Event('visibilitychange'));
  await vi.advanceTimersByTimeAsync(60_000);
  expect(ask).toHaveBeenCalledTimes(3);
});

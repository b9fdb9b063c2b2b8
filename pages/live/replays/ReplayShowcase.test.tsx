import { cleanup, fireEvent, render, screen, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { live_replay_showcase } from '#local/backend/modules/live/replayLists.ts';
import { live_replays } from '#local/backend/modules/live/replays.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ToastRegion } from '#ui/layers/ToastRegion.tsx';
import type { ReplayItem } from '../clips/clipRecords.ts';
import { ReplayShowcase } from './ReplayShowcase.tsx';

const world = openSmallWorld({ signedIn: 'ada', each: true });
const { id: creator_id } = smallPeople.ada;

function record(titles: readonly string[]): ReplayItem[] {
  return titles.map(title => {
    const created_at = new Date(Date.now() - 3_600_000).toISOString();
    const { id } = world.db(live_replays).insert({ creator_id, title, duration_ms: 60_000, created_at });
    return {
      id,
      title,
      thumbnailUrl: null,
      durationMs: 60_000,
      createdAt: created_at,
      peakViewers: null,
      views: null,
      fullReplayAvailable: true,
      state: 'READY',
    };
  });
}
function show(items: readonly ReplayItem[], own: boolean) {
  const recent = { page: { items, nextCursor: null }, loading: false, error: false, refresh: vi.fn() };
  const ways = { onOpen: vi.fn(), onClip: vi.fn(), onKnown: vi.fn() };
  renderInShell(<ReplayShowcase subject={creator_id} own={own} recent={recent} {...ways} />);
  return ways;
}
const listShown = () =>
  screen.getAllByRole('button', { name: /^Watch / }).map(tile => tile.querySelector('strong')?.textContent);
const listFeatured = () =>
  world
    .db(live_replay_showcase)
    .where()
    .sort((one, other) => one.place - other.place)
    .map(({ replay_id }) => world.db(live_replays).get(replay_id)?.title);

test('what somebody has put in front comes first, then the newest, six until somebody wants more', async () => {
  const items = record(['a', 'b', 'c', 'd', 'e', 'f', 'g', 'h']);
  world.db(live_replay_showcase).insert({ user_id: creator_id, replay_id: items[5]!.id, place: 0 });
  show(items.with(1, { ...items[1]!, state: 'PROCESSING' }), false);
  await vi.waitFor(() => expect(listShown()).toEqual(['f', 'a', 'c', 'd', 'e', 'g']));
  expect(screen.queryByRole('button', { name: 'Feature replay' })).toBeNull();
  fireEvent.click(screen.getByRole('button', { name: 'Show more' }));
  expect(listShown()).toEqual(['f', 'a', 'c', 'd', 'e', 'g', 'h']);
  expect(screen.queryByRole('button', { name: 'Show more' })).toBeNull();
});

test('nobody can change a list that has not been read: what stood in it would be lost', async () => {
  const [first, second, third] = record(['first', 'second', 'third']);
  world.db(live_replay_showcase).insert({ user_id: creator_id, replay_id: first!.id, place: 0 });
  const mend = world.trouble.refuse('rpc/read_profile_replay_showcase', 500);
  show([first!, second!, third!], true);
  fireEvent.click(await screen.findByRole('button', { name: 'Feature replay' }));
  const dialog = within(await screen.findByRole('dialog'));
  const retry = await dialog.findByRole('button', { name: 'Retry' });
  expect(dialog.queryByRole('button', { name: 'Feature replay' })).toBeNull();

  mend();
  fireEvent.click(retry);
  fireEvent.click((await dialog.findAllByRole('button', { name: 'Feature replay' }))[0]!);
  await vi.waitFor(() => expect(listFeatured()).toEqual(['second', 'first']));
  fireEvent.click(await dialog.findByRole('button', { name: 'Move replay down · second' }));
  await vi.waitFor(() => expect(listFeatured()).toEqual(['first', 'second']));
});

test('whoever brings a hidden recording to their profile can watch it before, and says who finds it there', async () => {
  record(['kettles']);
  const { onOpen } = show([], true);
  fireEvent.click(await screen.findByRole('button', { name: '1 recording that only you see' }));
  fireEvent.click(await screen.findByRole('button', { name: 'Watch kettles' }));
  expect(onOpen).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ title: 'kettles' }));
  fireEvent.click(await screen.findByRole('button', { name: 'Add to profile' }));
  const audience = () => world.db(live_replays).find({ title: 'kettles' })?.audience;
  const followers = await screen.findByRole('menuitem', { name: 'Your followers' });
  expect(audience()).toBe('PRIVATE');
  fireEvent.click(followers);
  await vi.waitFor(() => expect(audience()).toBe('FOLLOWERS'));
});

test('a recording that is still being prepared can already be taken off a profile, but not stand in front', async () => {
  const [kettles] = record(['kettles']);
  world.db(live_replays).update({ id: kettles!.id }, { audience: 'PUBLIC' });
  show([{ ...kettles!, state: 'PROCESSING' }], true);
  fireEvent.click(await screen.findByRole('button', { name: 'Feature replay' }));
  const dialog = within(await screen.findByRole('dialog'));
  await dialog.findByText('Being prepared');
  expect(dialog.getByRole('button', { name: 'Feature replay' }).matches(':disabled, [aria-disabled="true"]')).toBe(
    true,
  );
  fireEvent.click(dialog.getByRole('button', { name: 'Take kettles off your profile' }));
  await vi.waitFor(() => expect(world.db(live_replays).get(kettles!.id)?.audience).toBe('PRIVATE'));
});

test('whoever takes a recording off their profile and leaves at once hears that others still find it', async () => {
  const [kettles] = record(['kettles']);
  const mend = world.trouble.refuse('rpc/set_clip_replay_profile', 429);
  show([kettles!], true);
  fireEvent.click(await screen.findByRole('button', { name: 'Feature replay' }));
  fireEvent.click(await screen.findByRole('button', { name: 'Take kettles off your profile' }));
  cleanup();
  render(<ToastRegion />);
  await screen.findByText(/^That was a lot at once/);
  mend();
});

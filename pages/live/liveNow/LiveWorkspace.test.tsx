import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { createStore } from '#core/state/store.ts';
import { failure } from '#core/values/serviceResult.ts';
import { publisherLiveNowService } from '#creator/directory/publisherLiveNowService.ts';
import { channels } from '#local/backend/modules/communities/communities.ts';
import { publisher_profiles } from '#local/backend/modules/live/publishers.ts';
import { publisher_stream_schedules as schedules } from '#local/backend/modules/live/schedules.ts';
import { community_live_screen_sessions as sessions } from '#local/backend/modules/live/shares.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ToastRegion } from '#ui/layers/ToastRegion.tsx';
import { LiveWorkspace } from './LiveWorkspace.tsx';
import { liveNowResults } from './parts/createLiveNowResults.ts';

const world = openSmallWorld({ each: true });

test('where nobody is live people read just that', async () => {
  setBackendClientOverride(world.ada);
  renderInShell(<LiveWorkspace />);
  await screen.findByText('Nobody is live right now');
  expect(screen.queryByText(/\d+ streams?/)).toBeNull();
});

test('one screen that a member shares is one stream, and nothing says that none fits', async () => {
  setBackendClientOverride(world.ada);
  const community_id = small.community;
  const { id: channel_id } = world.db(channels).insert({ community_id, name: 'stage', type: 'voice', position: 9 });
  const room = { community_id, channel_id, livekit_room_name: `community:${community_id}:voice:${channel_id}` };
  world.db(sessions).insert({ ...room, broadcaster_user_id: smallPeople.ben.id, title: 'Kettles' });
  const { shell } = renderInShell(<LiveWorkspace />);
  const community = sampleCommunity({ id: community_id, currentUserMembershipUserId: smallPeople.ada.id });
  act(() => shell.use(communityStore).addCommunity(community));
  await act(() => shell.use(liveNowResults).refresh());
  await screen.findByText('Kettles');
  await screen.findByText('1 stream');
  expect(screen.queryByText('No stream fits')).toBeNull();
});

test('whoever wants one language finds apart from it what their people show without naming theirs', async () => {
  setBackendClientOverride(world.ada);
  const community_id = small.community;
  const { id: channel_id } = world.db(channels).insert({ community_id, name: 'stage', type: 'voice', position: 9 });
  const room = { community_id, channel_id, livekit_room_name: `community:${community_id}:voice:${channel_id}` };
  world.db(sessions).insert({ ...room, broadcaster_user_id: smallPeople.ben.id, title: 'Kettles' });
  world.db(sessions).insert({ ...room, broadcaster_user_id: smallPeople.cem.id, title: 'Pots', language_code: 'tr' });
  const { shell } = renderInShell(<LiveWorkspace />);
  const community = sampleCommunity({ id: community_id, currentUserMembershipUserId: smallPeople.ada.id });
  act(() => shell.use(communityStore).addCommunity(community));
  await act(() => shell.use(liveNowResults).ask({ language: 'de' }));
  await screen.findByText('No stream fits');
  const unknown = await screen.findByRole('region', { name: 'Language unknown' });
  expect([unknown.textContent, screen.queryByText('Pots')]).toEqual([expect.stringContaining('Kettles'), null]);
});

test('whoever searches in a category sees which, and gets out of it', async () => {
  setBackendClientOverride(world.ada);
  const community_id = small.community;
  const { id: channel_id } = world.db(channels).insert({ community_id, name: 'stage', type: 'voice', position: 9 });
  const room = { community_id, channel_id, livekit_room_name: `community:${community_id}:voice:${channel_id}` };
  for (const [name, title, category] of [
    ['ben', 'Kettles', 'game'],
    ['cem', 'Teapots', 'chat'],
  ] as const) {
    const { id } = smallPeople[name];
    world.db(sessions).insert({ ...room, broadcaster_user_id: id, title, category });
    world.db(publisher_profiles).insert({ user_id: id, display_publisher_name: name });
  }
  const { shell } = renderInShell(<LiveWorkspace />);
  const community = sampleCommunity({ id: community_id, currentUserMembershipUserId: smallPeople.ada.id });
  act(() => shell.use(communityStore).addCommunity(community));
  await act(() => shell.use(liveNowResults).refresh());
  fireEvent.click(await screen.findByRole('button', { name: /^Chat, live now/ }));
  await waitFor(() => expect(screen.queryByText('Kettles')).toBeNull());
  await screen.findByText('Teapots');
  fireEvent.click(screen.getByRole('button', { name: 'Filters' }));
  fireEvent.click(screen.getByRole('button', { name: 'All' }));
  await screen.findByText('2 streams fit');
  fireEvent.click(screen.getByRole('button', { name: 'Close' }));
  fireEvent.change(screen.getByPlaceholderText('Search streams'), { target: { value: 'kettles' } });
  await screen.findByText('No stream fits');
  fireEvent.click(await screen.findByRole('button', { name: /^Popular, live now/ }));
  await screen.findByText('1 stream');
});

test('whoever looks at who shows a stream comes back to their search', async () => {
  setBackendClientOverride(world.ada);
  const community_id = small.community;
  const { id: channel_id } = world.db(channels).insert({ community_id, name: 'stage', type: 'voice', position: 9 });
  const room = { community_id, channel_id, livekit_room_name: `community:${community_id}:voice:${channel_id}` };
  world.db(sessions).insert({ ...room, broadcaster_user_id: smallPeople.ben.id, title: 'Kettles' });
  world.db(publisher_profiles).insert({ user_id: smallPeople.ben.id, display_publisher_name: 'Ben' });
  const findSearch = () => screen.findByPlaceholderText<HTMLInputElement>('Search streams');
  const { unmount } = renderInShell(<LiveWorkspace />);
  fireEvent.change(await findSearch(), { target: { value: 'kettles' } });
  await screen.findByText('1 stream');
  await waitFor(() => expect(screen.queryByText('Most watched right now')).toBeNull());
  fireEvent.click(await screen.findByRole('button', { name: 'Options for Kettles' }));
  fireEvent.click(await screen.findByRole('menuitem', { name: 'Open profile' }));
  unmount();
  renderInShell(<LiveWorkspace />);
  expect((await findSearch()).value).toBe('kettles');
});

test('what begins isn’t to come any more, and what others plan meanwhile is', async () => {
  setBackendClientOverride(world.ada);
  const owner_user_id = smallPeople.ben.id;
  world.db(publisher_profiles).insert({ user_id: owner_user_id, display_publisher_name: 'Ben' });
  const scheduled_start_at = new Date(Date.now() + 3_600_000).toISOString();
  const { id } = world.db(schedules).insert({ owner_user_id, title: 'Kettles', scheduled_start_at });
  renderInShell(<LiveWorkspace />);
  await screen.findByText('Kettles');
  world.db(schedules).update({ id }, { status: 'live' });
  world.db(schedules).insert({ owner_user_id, title: 'Teapots', scheduled_start_at });
  fireEvent(document, new Event('visibilitychange'));
  await screen.findByText('Teapots');
  expect(screen.queryByText('Kettles')).toBeNull();
});

test('a reminder shows also where it wasn’t known which there are', async () => {
  setBackendClientOverride(world.ada);
  vi.spyOn(publisherLiveNowService, 'listMyScheduleReminders').mockResolvedValueOnce(failure('SERVER_ERROR'));
  const owner_user_id = smallPeople.ben.id;
  world.db(publisher_profiles).insert({ user_id: owner_user_id, display_publisher_name: 'Ben' });
  const scheduled_start_at = new Date(Date.now() + 3_600_000).toISOString();
  world.db(schedules).insert({ owner_user_id, title: 'Kettles', scheduled_start_at });
  renderInShell(<LiveWorkspace />);
  fireEvent.click(await screen.findByRole('button', { name: 'Remind me about Kettles' }));
  await screen.findByRole('button', { name: 'Remove reminder for Kettles' });
});

test('nobody is offered to follow a creator whom they have blocked', async () => {
  setBackendClientOverride(world.ada);
  const { cem, dora } = smallPeople;
  for (const { id } of [cem, dora]) {
    world.db(publisher_profiles).insert({ user_id: id, display_publisher_name: 'Kettles' });
  }
  const provides = [provide(blockedUserIds, createStore([cem.id]))];
  renderInShell(<LiveWorkspace />, [{ name: 'people', provides }]);
  await screen.findByRole('button', { name: 'Follow Dora' });
  expect(screen.queryByRole('button', { name: 'Follow Cem' })).toBeNull();
  fireEvent.click(screen.getByRole('button', { name: 'All creators' }));
  await screen.findByRole('button', { name: 'Follow Dora' });
  expect(screen.queryByRole('button', { name: 'Follow Cem' })).toBeNull();
});

test('whoever has hidden a community has nothing lying on the stream that they watch next', async () => {
  setBackendClientOverride(world.ada);
  const community_id = small.community;
  const { id: channel_id } = world.db(channels).insert({ community_id, name: 'stage', type: 'voice', position: 9 });
  const room = { community_id, channel_id, livekit_room_name: `community:${community_id}:voice:${channel_id}` };
  world.db(sessions).insert({ ...room, broadcaster_user_id: smallPeople.ben.id, title: 'Kettles' });
  world.db(publisher_profiles).insert({ user_id: smallPeople.ben.id, display_publisher_name: 'Ben' });
  renderInShell(<ToastRegion />);
  const { unmount } = renderInShell(<LiveWorkspace />);
  fireEvent.click((await screen.findAllByRole('button', { name: 'Options for Kettles' }))[0]!);
  fireEvent.click(await screen.findByRole('menuitem', { name: 'Hide this community from Live' }));
  await screen.findByRole('button', { name: 'Undo' });
  unmount();
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Undo' })).toBeNull());
});

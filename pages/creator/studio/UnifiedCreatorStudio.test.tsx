import { fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { channels } from '#local/backend/modules/communities/communities.ts';
import { publisher_live_bans } from '#local/backend/modules/creator/publisherProgram.ts';
import { publisher_badges, publisher_profiles } from '#local/backend/modules/live/publishers.ts';
import { community_live_screen_sessions as sessions } from '#local/backend/modules/live/shares.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { PublisherApplicationWorkspace } from '../programme/PublisherApplicationWorkspace.tsx';
import { UnifiedCreatorStudio } from './UnifiedCreatorStudio.tsx';

const world = openSmallWorld({ signedIn: 'ada' });

test('a banned creator reads why, and is led to what they have earned', async () => {
  const user_id = smallPeople.cem.id;
  setBackendClientOverride(world.cem);
  world.db(publisher_profiles).insert({ user_id, display_publisher_name: 'Cem' });
  world.db(publisher_badges).insert({ user_id, badge_type: 'creator' });
  world.db(publisher_live_bans).insert({ user_id, reason: 'Music without a licence' });
  const program = renderInShell(<PublisherApplicationWorkspace />, [], user_id);
  fireEvent.click(await screen.findByRole('button', { name: 'Open Creator Studio' }));
  expect(program.shell.navigation.getSnapshot()).toMatchObject({ view: 'creatorStudio' });
  program.unmount();
  renderInShell(<UnifiedCreatorStudio view="creatorStudio" section="earnings" />, [], user_id);
  await screen.findByText('Music without a licence');
  await screen.findByRole('region', { name: 'What you’ve earned' });
  expect(screen.queryByRole('button', { name: 'Go Live' })).toBeNull();
  setBackendClientOverride(world.ada);
});

test('whoever is live from another computer gets to where they steer that stream', async () => {
  const user_id = smallPeople.ada.id;
  world.db(publisher_profiles).insert({ user_id, display_publisher_name: 'Ada' });
  world.db(publisher_badges).insert({ user_id, badge_type: 'creator' });
  const id = crypto.randomUUID();
  const community_id = small.community;
  const { id: channel_id } = world.db(channels).insert({ community_id, name: 'stage', type: 'voice', position: 9 });
  const place = { community_id, channel_id, livekit_room_name: `live-broadcast:${id}` };
  world.db(sessions).insert({ id, ...place, broadcaster_user_id: user_id, title: 'Kettles' });
  const { shell } = renderInShell(<UnifiedCreatorStudio view="creatorStudio" />, [], user_id);
  // In the studio's list, and beside what it tells first.
  const [way] = await screen.findAllByRole('button', { name: 'Your stream' });
  fireEvent.click(way!);
  expect(shell.navigation.getSnapshot()).toEqual({ view: 'live', studioSessionId: id });
});

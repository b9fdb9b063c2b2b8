import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { expect, onTestFinished, test } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { attachments } from '#local/backend/modules/chat/attachments.ts';
import { messages } from '#local/backend/modules/chat/messages.ts';
import { community_members } from '#local/backend/modules/communities/communities.ts';
import { profile_privacy } from '#local/backend/modules/people/privacyTable.ts';
import { profile_badges } from '#local/backend/modules/people/profileBadges.ts';
import { profile_card_audiences } from '#local/backend/modules/people/profileCards.ts';
import { hidden_profile_communities } from '#local/backend/modules/people/profileScreen.ts';
import { profiles } from '#local/backend/modules/people/profiles.ts';
import { friendshipOf, friendships } from '#local/backend/modules/people/relations.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { add } from '#shell/kernel/slot.ts';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { spareNewControls } from '#ui/controls/spareNewControls.ts';
import { feature as people } from '../members/people.feature.ts';
import { feature as opening } from '../opening/opening.feature.ts';
import { friendService } from '../relations/friendService.ts';
import { feature as relations } from '../relations/relations.feature.ts';
import { ProfileScreen } from './ProfileScreen.tsx';
import { profileSections } from './profilePlaces.ts';
import { profileScreenService } from './profileScreenService.ts';

const world = openSmallWorld({ signedIn: 'ben', each: true });
const { ada, ben } = smallPeople;
const show = (who: ({ userId: string } | { username: string }) & { tab?: string }) =>
  renderInShell(<ProfileScreen view="profile" {...who} />, [opening, people, relations], ben.id);

test.each([ada.id, crypto.randomUUID()])('nobody learns whether they are blocked or %s never was', async userId => {
  await call(world.ada, 'block_user', { target_user_id: ben.id });
  show({ userId });
  await screen.findByText('This profile is unavailable');
  expect(document.body.textContent).not.toMatch(/ada/i);
});

test('whoever is blocked doesn’t go on reading the page that they have open, though nobody tells them', async () => {
  world.db(community_members).delete({ user_id: ben.id });
  const { shell } = show({ userId: ada.id });
  fireEvent.click(await screen.findByRole('button', { name: /followers/ }));
  await call(world.ada, 'block_user', { target_user_id: ben.id });
  document.dispatchEvent(new Event('visibilitychange'));
  await screen.findByText('This profile is unavailable');
  expect(shell.dialogs.getSnapshot()).toEqual([]);
});

test('what somebody wrote shows until it is taken back, and not where they hide that they are there', async () => {
  world.db(community_members).delete({ user_id: ben.id });
  const place = { community_id: small.community, channel_id: small.general, author_id: ada.id };
  const message = world.db(messages).insert({ ...place, body: 'Lost my keys' });
  show({ userId: ada.id });
  await screen.findByText('Lost my keys');
  const lookAgain = () => document.dispatchEvent(new Event('visibilitychange'));
  world.db(messages).update({ id: message.id }, { deleted_at: message.created_at });
  lookAgain();
  await waitFor(() => expect(screen.queryByText('Lost my keys')).toBeNull());

  world.db(messages).insert({ ...place, body: 'Found them' });
  lookAgain();
  await screen.findByText('Found them');
  world.db(hidden_profile_communities).insert({ user_id: ada.id, community_id: small.community });
  lookAgain();
  await waitFor(() => expect(screen.queryByText('Found them')).toBeNull());
});

test('a photo that somebody looks at closes once it is taken back, and a community once it is hidden', async () => {
  const place = { community_id: small.community, channel_id: small.general, author_id: ada.id };
  const { id: message_id, created_at } = world.db(messages).insert({ ...place, body: 'Our cellar' });
  const sent = { message_id, uploader_id: ada.id, status: 'attached', scan_status: 'clean' } as const;
  const kind = { mime_type: 'image/png', size_bytes: 1, attachment_type: 'image' } as const;
  world.db(attachments).insert({ ...sent, ...kind, storage_path: 'cellar', file_name: 'cellar' });
  const { shell } = show({ userId: ada.id });
  await screen.findByText('Small world');
  fireEvent.click(await screen.findByRole('button', { name: 'Photo 1 of 1' }));
  world.db(messages).update({ id: message_id }, { deleted_at: created_at });
  document.dispatchEvent(new Event('visibilitychange'));
  await waitFor(() => expect(shell.overlays.getSnapshot().preview).toBeNull());

  // Also for those who are in it too.
  const own = sampleCommunity({ id: small.community, currentUserMembershipUserId: ben.id });
  act(() => shell.use(communityStore).addCommunity(own));
  world.db(hidden_profile_communities).insert({ user_id: ada.id, community_id: small.community });
  document.dispatchEvent(new Event('visibilitychange'));
  await waitFor(() => expect(screen.queryByText('Small world')).toBeNull());
});

test('whom the reader has blocked is let in again there', async () => {
  await call(world.ben, 'block_user', { target_user_id: ada.id });
  show({ userId: ada.id });
  await screen.findByText('You blocked this account');
  fireEvent.click(screen.getByRole('button', { name: 'Unblock' }));
  await screen.findByRole('heading', { name: 'Ada' });
});

test('a profile that can’t be read says so, leads back and is read again', async () => {
  const mend = world.trouble.refuse('rpc/get_profile_screen_context', 503);
  const { shell } = show({ username: 'ada' });
  await act(() => shell.navigation.open({ view: 'profile', username: 'ada', returnTo: { view: 'profile' } }));
  const retry = await screen.findByRole('button', { name: 'Try again' });
  screen.getByRole('button', { name: 'Back' });
  mend();
  fireEvent.click(retry);
  await screen.findByRole('heading', { name: 'Ada' });
});

test('a profile shows without what somebody has done until that can be read', async () => {
  const mend = world.trouble.refuse('rpc/read_profile_activity_cards', 500);
  show({ userId: ada.id });
  await screen.findByRole('heading', { name: 'Ada' });
  expect(screen.queryByRole('button', { name: /followers/ })).toBeNull();
  mend();
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }));
  await screen.findByRole('button', { name: /followers/ });
});

test('one’s own badges that can’t be read are offered again, and those of several months differ by them', async () => {
  for (const period_key of ['2026-10', '2026-11'])
    world.db(profile_badges).insert({ user_id: ben.id, badge_code: 'league_place_2', period_key });
  const mend = world.trouble.refuse('rpc/read_profile_badges_v1', 500);
  show({ userId: ben.id });
  const notice = await screen.findByText('Your badges could not be loaded.');
  mend();
  fireEvent.click(within(notice.parentElement!).getByRole('button', { name: 'Retry' }));
  await screen.findByText('October 2026');
  screen.getByText('November 2026');
});

test.each([
  ['ada', ada.id],
  ['ben', ben.id],
])('a link to @%s also leads there where the backend knows nothing of former names', async (username, userId) => {
  world.trouble.refuse('rpc/resolve_public_handle_v1', 404, { code: 'PGRST202', message: '' });
  const { shell } = show({ username });
  await screen.findByRole('heading', { name: new RegExp(username, 'i') });
  await act(async () => void (await openDeepLink(shell, { type: 'profile', username })));
  expect(shell.navigation.getSnapshot()).toMatchObject({ view: 'profile', userId });
});

test('a closed profile keeps name and picture, and nothing else', async () => {
  world.db(profile_privacy).update({ user_id: ada.id }, { profile_visibility: 'friends' });
  show({ userId: ada.id });
  await screen.findByText('This profile is private');
  await screen.findByRole('heading', { name: 'Ada' });
  expect(screen.queryByText('Communities')).toBeNull();
  fireEvent.click(screen.getByRole('button', { name: 'Ask to follow' }));
  fireEvent.click(await screen.findByRole('button', { name: 'Withdraw request' }));
  await screen.findByRole('button', { name: 'Ask to follow' });
});

test.each([
  [true, ['Good neighbour', 'Plus']],
  [false, ['Good neighbour']],
])('with the plan beside the name at %s the badges there are %j', async (show_badge, badges) => {
  world.db(profile_badges).insert({ user_id: ada.id, id: 'plan_plus', badge_code: 'plan_plus' });
  world.db(profile_badges).insert({ user_id: ada.id, badge_code: 'helpful' });
  await call(world.ada, 'set_my_profile_screen_badge', { show_badge });
  show({ userId: ada.id });
  const shown = within(await screen.findByRole('group', { name: 'Badges' })).getAllByRole('img');
  expect(shown.map(badge => badge.getAttribute('aria-label')).sort()).toEqual(badges);
});

test('a friend’s page changes with them', async () => {
  world.db(friendships).insert(friendshipOf(ada.id, ben.id));
  const { shell } = show({ userId: ada.id });
  await screen.findAllByText('Friends');
  world.db(profiles).update({ id: ada.id }, { status_text: 'In the garden' });
  await act(() => shell.use(friendService).refresh());
  screen.getByText('In the garden');
});

test('nobody’s messages are said to be there for everyone', async () => {
  show({ userId: ben.id });
  const heading = await screen.findByRole('heading', { name: /^Recent Activity/ });
  await within(heading.parentElement!).findByRole('button', { name: 'Everyone who can read it' });
});

test('whom the owner shows a part of their page to still stands there when they come back to it', async () => {
  show({ userId: ben.id });
  const choice = { name: 'Everyone who can read it' };
  fireEvent.click(await screen.findByRole('button', choice));
  // Not every backend tells of the change.
  world.trouble.refuse('rpc/get_profile_screen_context', 503);
  fireEvent.click(await screen.findByRole('menuitemcheckbox', { name: 'Only you' }));
  await waitFor(() => expect(world.db(profile_card_audiences).where({ user_id: ben.id })).toHaveLength(1));
  for (const name of ['About', 'Home']) fireEvent.click(screen.getByRole('tab', { name }));
  await screen.findByRole('button', { name: 'Only you' });
});

test.each([{ userId: ada.id }, { username: 'ada' }])(
  'a link to %j leads to the part of the page that it names, in whichever words',
  async who => {
    world.db(profiles).update({ id: ada.id }, { preferred_language: 'de' });
    show({ ...who, tab: ' Hakkında' });
    await screen.findByRole('tab', { name: 'About', selected: true });
    screen.getByText('German');
    fireEvent.click(screen.getByRole('tab', { name: 'Home' }));
    await screen.findByRole('heading', { name: /^Recent Activity/ });
  },
);

test.each([
  ['badges', /^Badges/],
  ['communities', /^Communities/],
])('a link to the %s of a profile leads to them', async (tab, name) => {
  world.db(profile_badges).insert({ user_id: ada.id, badge_code: 'helpful' });
  show({ userId: ada.id, tab });
  await waitFor(() => within(document.activeElement as HTMLElement).getByRole('heading', { name }));
  screen.getByRole('tab', { name: 'Home', selected: true });
});

test('badges that the person changes somewhere else change on their open page', async () => {
  show({ userId: ben.id });
  await screen.findByRole('heading', { name: 'Ben' });
  world.db(profile_badges).insert({ user_id: ben.id, badge_code: 'helpful' });
  act(() => void dispatchEvent(new CustomEvent('zuvan:profile-badges-changed', { detail: ben.id })));
  await screen.findByRole('heading', { name: /^Badges \d/ });
});

test('whoever asks to follow somebody by a double press goes on asking', async () => {
  onTestFinished(spareNewControls());
  world.db(profile_privacy).upsert({ user_id: ada.id, profile_visibility: 'friends' });
  show({ userId: ada.id });
  const press = (button: HTMLElement) => fireEvent.click(button, { detail: 1 });
  press(await screen.findByRole('button', { name: 'Ask to follow' }));
  const isTaken = press(await screen.findByRole('button', { name: 'Withdraw request' }));
  expect(isTaken).toBe(false);
});

test('a page is whole where somebody has named no country', async () => {
  expect(await profileScreenService.readRegistrationCountry(ada.id)).toEqual({ ok: true, data: '' });
});

test('what somebody writes waits for the channel above it, also when one comes back to it', async () => {
  const slow = { name: 'slow', adds: [add(profileSections, 1, { name: 'slow', load: async () => () => 'Slow' })] };
  renderInShell(<ProfileScreen view="profile" userId={ada.id} />, [opening, people, relations, slow], ben.id);
  const isAwaited = () => document.querySelector<HTMLElement>('.people-page-sections')?.dataset.awaited;
  await waitFor(() => expect(isAwaited()).toBe('false'));
  fireEvent.click(screen.getByRole('tab', { name: 'About' }));
  fireEvent.click(screen.getByRole('tab', { name: 'Home' }));
  expect(isAwaited()).toBe('true');
});

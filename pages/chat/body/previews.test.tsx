import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { requestDiscipline } from '#core/backend/requestDiscipline.ts';
import { controlNetwork } from '#core/network/controlNetwork.ts';
import { safeModeService } from '#core/recovery/safeModeService.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { provide } from '#shell/kernel/service.ts';
import { deepLinkService } from '#shell/links/deepLinkService.ts';
import { externalLinkService } from '#shell/links/externalLinkService.ts';
import { buildMessageDeepLink } from '#shell/links/postLinkTarget.ts';
import { view } from '#shell/navigation/view.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { readInvitation } from '../links/readInvitation.ts';
import { CommunityPreviewCard } from './cards/CommunityPreviewCard.tsx';
import { describeCommunityPeople } from './cards/describeCommunityPeople.ts';
import { ExternalLinkPreview } from './ExternalLinkPreview.tsx';
import { LinkOnlyPreview } from './LinkOnlyPreview.tsx';

const world = openSmallWorld({ signedIn: 'ben' });
beforeEach(() => requestDiscipline.invalidatePrefix(''));
afterEach(() => {
  delete window.zuvanDesktop;
  vi.restoreAllMocks();
});

test('a profile card keeps its place, then leads to the person', async () => {
  const { shell } = renderInShell(<LinkOnlyPreview body="https://corvela.example/@ada" />, [
    { name: 'people', shows: [view('profile', { load: async () => () => null })] },
  ]);
  const place = shell.navigation.getSnapshot();
  expect(screen.getByRole('status', { name: 'Loading profile…' })).toBeTruthy();
  const link = await screen.findByRole('link', { name: 'View profile' });
  // The browser would open it; the test's can't.
  addEventListener('click', event => event.preventDefault(), { once: true });
  fireEvent.click(link, { ctrlKey: true });
  expect(shell.navigation.getSnapshot()).toBe(place);
  fireEvent.click(link);
  expect(shell.navigation.getSnapshot()).toMatchObject({ view: 'profile', member: { userId: smallPeople.ada.id } });
});

test('a profile that can’t be opened can be tried again, one that is missing leads to the search', async () => {
  const mend = world.trouble.refuse('rpc/resolve_zuvan_link_preview_v1', 503);
  const { unmount } = renderInShell(<LinkOnlyPreview body="corvela.example/@ada" />);
  const retry = await screen.findByRole('button', { name: 'Try again' });
  mend();
  fireEvent.click(retry);
  await screen.findByText('@ada');
  unmount();
  const search = vi.fn();
  addEventListener('zuvan:profile-preview-search', search, { once: true });
  renderInShell(<LinkOnlyPreview body="I mean corvela.example/@nobody.here" allowInline />);
  fireEvent.click(await screen.findByRole('button', { name: 'Search people' }));
  expect(search).toHaveBeenCalled();
});

test('what couldn’t be read without a connection comes by itself', async () => {
  const setNetwork = controlNetwork();
  const place = { communityId: small.community, channelId: small.general };
  const target = { target_community_id: place.communityId, target_channel_id: place.channelId };
  const [sent] = (await call(world.ada, 'send_text_message_idempotent', { ...target, message_body: 'Tea' })) as [
    { id: string },
  ];
  const mends = ['resolve_zuvan_link_preview_v1', 'resolve_zuvan_post_link_v1'].map(name =>
    world.trouble.refuse(`rpc/${name}`, 503),
  );
  const invited = { name: 'Night sky', iconUrl: null, memberCount: 14 };
  const read = vi.fn().mockResolvedValueOnce(null).mockResolvedValue(invited);
  renderInShell(
    <>
      <LinkOnlyPreview body="corvela.example/@ada" />
      <LinkOnlyPreview body={buildMessageDeepLink({ ...place, messageId: sent.id })} />
      <LinkOnlyPreview body="zuvan://invite/come-along" />
    </>,
    [{ name: 'invitations', provides: [provide(readInvitation, read)] }],
  );
  await screen.findByRole('button', { name: 'Try again' });
  await vi.waitFor(() => expect(read).toHaveBeenCalled());
  await screen.findByText('This post isn’t available right now.');
  for (const mend of mends) mend();
  setNetwork({ realtime: 'healthy' });
  for (const text of ['@ada', 'Tea', 'Night sky']) await screen.findByText(text);
});

test('a community and a message are opened inside', async () => {
  const open = vi.spyOn(deepLinkService, 'handleDeepLink').mockReturnValue({ ok: true } as never);
  const place = { communityId: small.community, channelId: small.general };
  const target = { target_community_id: place.communityId, target_channel_id: place.channelId };
  const [sent] = (await call(world.ada, 'send_text_message_idempotent', { ...target, message_body: 'Cake' })) as [
    { id: string },
  ];
  const link = buildMessageDeepLink({ ...place, messageId: sent.id });
  renderInShell(
    <>
      <LinkOnlyPreview body="https://corvela.example/small-world" />
      <LinkOnlyPreview body={link} />
    </>,
  );
  fireEvent.click(await screen.findByRole('button', { name: 'Go to community' }));
  fireEvent.click(await screen.findByText('Cake'));
  expect(open.mock.calls).toEqual([[`zuvan://community/${small.community}`], [link]]);
});

test('the card of a message says nothing any longer that its author has taken back', async () => {
  const place = { communityId: small.community, channelId: small.general };
  const target = { target_community_id: place.communityId, target_channel_id: place.channelId };
  const sent = await call(world.ada, 'send_text_message_idempotent', { ...target, message_body: 'Not for you' });
  const [{ id: messageId }] = sent as [{ id: string }];
  renderInShell(<LinkOnlyPreview body={buildMessageDeepLink({ ...place, messageId })} />);
  await screen.findByText('Not for you');
  await call(world.ada, 'delete_message_with_version', { target_message_id: messageId, expected_edited_at: null });
  document.dispatchEvent(new Event('visibilitychange'));
  await waitFor(() => expect(screen.queryByText('Not for you')).toBeNull());
});

test('a community that somebody has joined since its card was read is one to go to', () => {
  const place = { communityId: 'sky', name: 'Dark Sky', iconUrl: null, canonicalUrl: 'https://corvela.example/sky' };
  const people = { memberCount: 3, onlineCount: 1, mutuals: [], mutualCount: 0, onlineMembers: [], description: null };
  const openness = { visibility: 'public', privacyLabel: 'public', redirected: false, cta: 'join' } as const;
  const preview = { classification: 'COMMUNITY', ...place, ...people, ...openness } as const;
  const { shell } = renderInShell(<CommunityPreviewCard preview={preview} />);
  screen.getByRole('button', { name: 'Join community' });
  act(() => shell.use(communityStore).addCommunity(sampleCommunity()));
  screen.getByRole('button', { name: 'Go to community' });
});

test('an invitation shows its community, and leads in as long as it lets people in', async () => {
  const open = vi.spyOn(deepLinkService, 'handleDeepLink').mockReturnValue({ ok: true } as never);
  const place = { communityId: 'sky', name: 'Night sky', iconUrl: null, memberCount: 14 };
  const read = async (code: string) => (code === 'still-open' ? place : null);
  const { container } = renderInShell(
    <>
      <LinkOnlyPreview body={'Come along:\nzuvan://invite/still-open'} allowInline />
      <LinkOnlyPreview body="zuvan://invite/all-used-up" />
    </>,
    [{ name: 'invitations', provides: [provide(readInvitation, read)] }],
  );
  fireEvent.click(await screen.findByRole('button', { name: 'Join community' }));
  expect(open.mock.calls).toEqual([['zuvan://invite/still-open']]);
  await waitFor(() => expect(container.textContent).toBe('NSNight sky14 membersJoin community'));
});

const page = {
  status: 'READY',
  finalUrl: 'https://wood.example/flat',
  title: 'Flat wood',
  description: '',
  siteName: 'WOOD.example',
  domain: 'wood.example',
} as const;
/** The page's link previews, as the host answers them. */
function answer(reply: () => Promise<unknown>) {
  const resolve = vi.fn(reply);
  window.zuvanDesktop = { linkPreview: { resolve: resolve as never } };
  return resolve;
}
const body = 'https://wood.example/x';

test('a page’s card opens outside, and says its name once', async () => {
  answer(async () => page);
  const open = vi.spyOn(externalLinkService, 'openExternalUrl').mockResolvedValue({ ok: true });
  renderInShell(<ExternalLinkPreview body={`See ${body}`} inlineChip />);
  expect(screen.getByRole('status', { name: 'Loading preview…' })).toBeTruthy();
  const card = await screen.findByRole('link', { name: 'Flat wood — wood.example (opens outside Corvela)' });
  expect(card.textContent).toBe('Wwood.exampleFlat wood');
  fireEvent.click(card);
  expect(open).toHaveBeenCalledWith('https://wood.example/flat');
});

test.each([
  ['an answer that fails', {}, async () => Promise.reject(new Error('gone')), 1],
  ['a removed card', { suppressed: true }, async () => page, 0],
  ['an address that the page itself names unsafely', {}, async () => ({ ...page, finalUrl: 'javascript:alert(1)' }), 1],
])('%s leaves the bare link, or nothing below a text that shows it', async (_, options, reply, requests) => {
  const resolve = answer(reply);
  const { container } = renderInShell(
    <>
      <ExternalLinkPreview body={body} inlineChip {...options} />
      <ExternalLinkPreview body={body} {...options} />
    </>,
  );
  await waitFor(() => expect(container.textContent).toBe('wood.example/x'));
  expect(resolve).toHaveBeenCalledTimes(requests);
});

test('safe mode asks nobody', () => {
  const resolve = answer(async () => page);
  vi.spyOn(safeModeService, 'getStartupState').mockReturnValue({ active: true } as never);
  const { container } = renderInShell(<ExternalLinkPreview body={body} />);
  expect(container.textContent).toBe('wood.example/x');
  expect(resolve).not.toHaveBeenCalled();
});

test('a draft asks when its writer pauses, and its card can be removed', async () => {
  vi.useFakeTimers();
  const resolve = answer(async () => page);
  const remove = vi.fn();
  const draft = (text: string) => <ExternalLinkPreview body={text} composing onRemove={remove} />;
  const { unmount } = renderInShell(draft('https://wood.exam'));
  await act(() => vi.advanceTimersByTimeAsync(249));
  unmount();
  const { container } = renderInShell(draft(body));
  await act(() => vi.advanceTimersByTimeAsync(251));
  vi.useRealTimers();
  expect(resolve.mock.calls).toEqual([[{ url: body }]]);
  expect(container.textContent).toContain('Flat wood');
  expect(screen.queryByRole('link')).toBeNull();
  fireEvent.click(screen.getByRole('button', { name: 'Remove link preview' }));
  expect(remove).toHaveBeenCalledWith(expect.objectContaining({ url: body }));
});

const friend = (displayName: string) => ({ userId: displayName, displayName, avatarUrl: null, initials: '' });
test.each([
  [5, 'Members you know: Ada, Grace +3'],
  [2, 'Ada and Grace are members'],
  [1, 'Ada is a member'],
  [0, 'Online now: 1'],
])('of %i friends in a community it says: %s', (mutualCount, text) => {
  const mutuals = [friend('Ada Lovelace'), friend('Grace Hopper')];
  const people = { mutuals, mutualCount, onlineCount: 1, onlineMembers: [friend('Alan Turing')] };
  expect(describeCommunityPeople(people, createTranslator('common', 'en'))).toBe(text);
});

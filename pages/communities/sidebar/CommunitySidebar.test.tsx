import { act, fireEvent, screen, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { messageDraftService } from '#chat/composer/messageDraftService.ts';
import { notificationPolicyStateService } from '#notifications/routing/notificationPolicyStateService.ts';
import { verificationBadgeService } from '#people/members/verificationBadgeService.ts';
import type { ActiveVoiceRoom } from '#shell/navigation/badgeFacts.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { getCommunityAccess } from '../rules/communityPermissions.ts';
import { sampleChannel, sampleCommunity } from '../rules/sampleCommunity.ts';
import { CommunitySidebar } from './CommunitySidebar.tsx';

const closed = { id: 'attic', name: 'Attic', collapsedByDefault: true, channels: [sampleChannel('boxes')] };
const hidden = sampleChannel('backstage', { isPrivate: true, publicReadEnabled: false });
const talk = {
  id: 'talk',
  name: 'Talk',
  channels: [
    sampleChannel('welcome'),
    sampleChannel('stars', { unread: true, mentions: 2 }),
    sampleChannel('moons', { unread: true }),
    hidden,
  ],
};
const sky = sampleCommunity({ categories: [talk, { id: 'new', name: 'New', channels: [] }, closed] });

const bench: ActiveVoiceRoom = {
  communityId: 'sky',
  channelId: 'bench',
  participantCount: 3,
  participants: [
    { identity: 'ada', name: 'Ada', isSpeaking: true },
    { identity: 'grace', name: 'Grace', isSpeaking: true, isMicrophoneEnabled: false },
  ],
};

const onSelectChannel = vi.fn();
const onMoveChannel = vi.fn();
const onBringChannel = vi.fn();
const onBringCategory = vi.fn();
const onReloadChannels = vi.fn();
const onCreateChannel = vi.fn();
const show = (userId = 'linus', community: WorkspaceCommunity = sky) =>
  renderInShell(
    <CommunitySidebar
      community={community}
      access={getCommunityAccess(userId, community)}
      currentUser={undefined}
      onOpenSoundSettings={undefined}
      activeChannelId="welcome"
      voiceRooms={new Map([['bench', bench]])}
      onSelectChannel={onSelectChannel}
      onChannelContextMenu={vi.fn()}
      onCreateChannel={onCreateChannel}
      onMoveChannel={onMoveChannel}
      onBringChannel={onBringChannel}
      onBringCategory={onBringCategory}
      onCategoryContextMenu={vi.fn()}
      onCreateCategory={vi.fn()}
      onOpenPanel={vi.fn()}
      onContextMenu={vi.fn()}
      onReloadChannels={onReloadChannels}
    />,
  );
const channels = () =>
  [...document.querySelectorAll('[class*="channel-type-"]')].map(entry => entry.getAttribute('aria-label'));
const find = (text: string) => fireEvent.change(screen.getByLabelText('Find a channel'), { target: { value: text } });

beforeEach(() => {
  localStorage.removeItem('zuvan.messageDrafts.v1');
  vi.spyOn(verificationBadgeService, 'listForSubject').mockResolvedValue({ ok: true, data: [] });
});

test('a channel is called by its name alone and tells beside it what is new', () => {
  const { shell } = show();
  act(() => shell.use(messageDraftService).saveDraft({ communityId: 'sky', channelId: 'welcome' }, 'Hello'));
  const entry = (name: string) => screen.getByRole('button', { name });
  expect(entry('welcome').getAttribute('aria-current')).toBe('page');
  expect(entry('welcome').textContent).toBe('welcomeDraft');
  expect(entry('stars').textContent).toBe('stars2');
  expect(entry('moons').getAttribute('aria-description')).toBe('Unread');
  fireEvent.click(entry('stars'));
  expect(onSelectChannel).toHaveBeenCalledWith(talk.channels[1]);
});

test('Enter opens the channel that was searched for, and shows the others again', () => {
  show();
  find('moo');
  expect(channels()).toEqual(['moons']);
  fireEvent.keyDown(screen.getByLabelText('Find a channel'), { key: 'Enter' });
  expect(onSelectChannel).toHaveBeenLastCalledWith(talk.channels[2]);
  expect(channels()).toContain('stars');
});

test.each([
  ['ada', ['Talk', 'New', 'Attic'], ['welcome', 'stars', 'moons', 'backstage']],
  ['linus', ['Talk', 'Attic'], ['welcome', 'stars', 'moons', 'backstage']],
  ['a visitor', ['Talk', 'Attic'], ['welcome', 'stars', 'moons']],
])('%s sees what they may', (userId, categories, names) => {
  show(userId);
  expect(screen.getAllByRole('heading').map(heading => heading.textContent)).toEqual(categories);
  expect(channels()).toEqual(names);
});

test('who manages channels adds one also where no category is, and a member can’t', () => {
  const plain = sampleCommunity({
    categories: [{ id: 'sky-unplaced', name: '', isUnplaced: true, channels: [sampleChannel('welcome')] }],
  });
  const { unmount } = show('ada', plain);
  fireEvent.click(screen.getByRole('button', { name: 'Create channel' }));
  expect(onCreateChannel).toHaveBeenCalledWith();
  unmount();
  show('linus', plain);
  expect(screen.queryByRole('button', { name: 'Create channel' })).toBeNull();
});

test('a muted channel rests, except for what calls the person by name', () => {
  const { shell } = show();
  const news = (name: string) => {
    const { dataset, ariaDescription } = screen.getByRole('button', { name });
    return [dataset.unread, ariaDescription];
  };
  expect(news('moons')).toEqual(['true', 'Unread']);
  const policy = shell.use(notificationPolicyStateService);
  act(() => {
    for (const id of ['moons', 'stars']) policy.setChannelMuted(id, true);
  });
  expect(news('moons')).toEqual(['false', 'Muted']);
  expect(news('stars')).toEqual(['true', '2 mentions, Muted']);
});

test('searching opens what is closed, and closes it again', () => {
  show();
  find(' BOX ');
  expect(channels()).toEqual(['boxes']);
  find('nothing');
  screen.getByText('No matching channels.');
  find('  ');
  expect(channels()).not.toContain('boxes');
  fireEvent.click(screen.getByRole('button', { name: 'Attic' }));
  expect(channels()).toContain('boxes');
});

test('people in a voice room stand below its channel, with who speaks and who is muted', () => {
  show('linus', { ...sky, categories: [{ ...talk, channels: [sampleChannel('bench', { type: 'voice' })] }] });
  const people = within(screen.getByRole('list', { name: '3 people in bench' })).getAllByRole('listitem');
  expect(people.map(({ dataset }) => dataset.speaking)).toEqual(['true', 'false']);
  within(people[1]!).getByTitle('Muted');
});

test('channels that can’t be loaded can be asked for again, also by those who could create some', () => {
  show('ada', { ...sky, categories: [], structureStatus: 'failed' });
  fireEvent.click(screen.getByRole('button', { name: 'Retry' }));
  expect(onReloadChannels).toHaveBeenCalled();
  expect(screen.queryByText('No channels yet')).toBeNull();
});

test('the category of the open channel opens by itself', () => {
  show('linus', { ...sky, categories: [{ ...talk, collapsedByDefault: true }] });
  expect(channels()).toContain('welcome');
});

test('who manages channels moves them up and down, but not in what a search found', () => {
  show('ada');
  fireEvent.focus(screen.getByRole('button', { name: 'welcome' }));
  fireEvent.click(screen.getByRole('button', { name: 'Move welcome up' }));
  expect(onMoveChannel).not.toHaveBeenCalled();
  fireEvent.click(screen.getByRole('button', { name: 'Move welcome down' }));
  expect(onMoveChannel).toHaveBeenCalledWith('talk', 'welcome', 'down');
  find('o');
  expect(screen.queryByRole('button', { name: /^Move / })).toBeNull();
});

test('who manages channels drags one before or after another, or onto a category', () => {
  const others = { id: 'others', name: '', isUnplaced: true as const, channels: [sampleChannel('comets')] };
  show('ada', sampleCommunity({ categories: [...sky.categories, others] }));
  const held = new Map<string, string>();
  const dataTransfer = {
    setData: (kind: string, id: string) => held.set(kind, id),
    getData: (kind: string) => held.get(kind) ?? '',
    get types() {
      return [...held.keys()];
    },
  };
  const entry = (name: string) => screen.getByRole('button', { name }).parentElement!;
  fireEvent.dragStart(entry('stars'), { dataTransfer });
  // Nothing has a height here: all is below its middle.
  fireEvent.drop(entry('moons'), { dataTransfer });
  fireEvent.drop(screen.getByRole('heading', { name: 'New' }), { dataTransfer });
  expect(onBringChannel.mock.calls).toEqual([
    ['stars', { categoryId: 'talk', nextId: 'backstage' }],
    ['stars', { categoryId: 'new' }],
  ]);
  // It has no category yet, and nothing can be dropped beside it.
  fireEvent.dragStart(entry('comets'), { dataTransfer });
  fireEvent.drop(entry('comets'), { dataTransfer });
  fireEvent.drop(entry('welcome'), { dataTransfer });
  expect(onBringChannel.mock.calls.slice(2)).toEqual([['comets', { categoryId: 'talk', nextId: 'stars' }]]);
  held.clear();
  fireEvent.dragStart(screen.getByRole('heading', { name: 'New' }), { dataTransfer });
  fireEvent.drop(entry('moons'), { dataTransfer });
  fireEvent.drop(screen.getByRole('heading', { name: 'Talk' }), { dataTransfer });
  expect(onBringCategory.mock.calls).toEqual([['new', 'talk']]);
  expect(onBringChannel).toHaveBeenCalledTimes(3);
});

test('whoever goes through the channels by keys leaves no buttons behind to stop at', () => {
  show('ada');
  for (const name of ['welcome', 'stars', 'moons']) act(() => screen.getByRole('button', { name }).focus());
  const movers = screen.getAllByRole('button', { name: /^Move/ }).map(button => button.ariaLabel);
  expect(movers).toEqual(['Move moons up', 'Move moons down']);
});

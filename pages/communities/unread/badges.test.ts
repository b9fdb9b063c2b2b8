import { expect, test, vi } from 'vitest';
import * as releaseManifest from '#core/config/releaseManifest.ts';
import { createStore } from '#core/state/store.ts';
import { provide } from '#shell/kernel/service.ts';
import { liveShareCount } from '#shell/navigation/badgeFacts.ts';
import { createShell } from '#shell/start/createShell.ts';
import { communityStore } from '../joined/communityStore.ts';
import { sampleChannel, sampleCommunity } from '../rules/sampleCommunity.ts';
import { type BadgeInput, badges, deriveBadges } from './badges.ts';

const now = Date.parse('2030-01-01T12:00:00Z');
const later = (milliseconds: number) => new Date(now + milliseconds).toISOString();
const week = 7 * 24 * 3_600_000;

const community = (id: string, ...channels: ReturnType<typeof sampleChannel>[]) =>
  sampleCommunity({ id, currentUserMembershipUserId: 'linus', categories: [{ id: 'all', name: 'All', channels }] });

const derive = (input: Partial<BadgeInput>) =>
  deriveBadges({
    now,
    communities: [],
    inbox: { conversations: [], groups: [] },
    policy: { mutedCommunityIds: [], mutedChannelIds: [], doNotDisturb: false },
    blocked: [],
    voiceRooms: [],
    events: [],
    liveShares: 0,
    ...input,
  });

test('mentions count one by one, other unread channels once, muted places not at all', () => {
  const called = sampleChannel('called', { mentions: 3, unread: true });
  const busy = sampleChannel('busy', { unread: true });
  const communities = [
    community('sky', called, busy, sampleChannel('odd', { mentions: -2 }), called),
    community('sea', sampleChannel('quiet'), sampleChannel('muted', { mentions: 4 })),
    community('muted', called),
  ];
  const policy = { mutedCommunityIds: ['muted'], mutedChannelIds: ['muted'], doNotDisturb: true };
  expect(derive({ communities, policy })).toMatchObject({ communityUnread: 4, communityUnreadById: { sky: 4 } });
  const visited = { ...communities[0]!, currentUserMembershipUserId: undefined, publicReadEnabled: false };
  expect(derive({ communities: [visited] }).communityUnread).toBe(0);
});

test('conversations that are archived, muted or with somebody blocked stay silent', () => {
  const conversations = [
    { participantUserId: 'ada', unreadCount: 2 },
    { participantUserId: 'ben', unreadCount: 4, archivedAt: later(-1) },
    { participantUserId: 'cem', unreadCount: 8 },
    { participantUserId: 'dora', unreadCount: 16, mutedUntil: later(1) },
    { participantUserId: 'eve', unreadCount: 32, mutedUntil: later(-1) },
  ];
  const inbox = { conversations, groups: [{ unreadCount: 64 }] };
  expect(derive({ inbox, blocked: ['cem'] }).dmUnread).toBe(2 + 32 + 64);
});

test('events of the next seven days count, unless the person stays away or wants quiet', () => {
  const events = [
    { id: 'now', startsAt: later(0) },
    { id: 'now', startsAt: later(0) },
    { id: 'last', startsAt: later(week) },
    { id: 'past', startsAt: later(-1) },
    { id: 'far', startsAt: later(week + 1) },
    { id: 'unknown', startsAt: 'soon' },
    { id: 'off', startsAt: later(1), cancelledAt: later(-1) },
    { id: 'without', startsAt: later(1), currentUserRsvp: 'not_going' },
  ];
  expect(derive({ events }).eventUpcoming).toBe(2);
  const policy = { mutedCommunityIds: [], mutedChannelIds: [], doNotDisturb: true };
  expect(derive({ events, policy }).eventUpcoming).toBe(0);
});

test('radio rooms count once each, in releases that have radio', () => {
  const room = {
    communityId: 'waves',
    channelId: 'air',
    participantCount: 2,
    participants: [],
    source: 'realtime',
  } as const;
  const input: Partial<BadgeInput> = {
    communities: [sampleCommunity({ id: 'waves', kind: 'radio' }), sampleCommunity()],
    voiceRooms: [
      room,
      room,
      { ...room, channelId: 'night', source: 'mock' },
      { ...room, channelId: 'day', participantCount: 0 },
      { ...room, communityId: 'sky' },
    ],
  };
  expect(derive(input).radioLive).toBe(0);
  const release = vi.spyOn(releaseManifest, 'isReleaseFeatureEnabled').mockReturnValue(true);
  expect(derive(input).radioLive).toBe(1);
  release.mockRestore();
});

test('follows what others report', () => {
  const live = createStore(1);
  const features = [{ name: 'live', provides: [provide(liveShareCount, live)] }];
  const { use } = createShell({ userId: 'linus', features, report: vi.fn() });
  const counts = use(badges);
  const listener = vi.fn();
  const leave = counts.subscribe(listener);
  live.set(3);
  use(communityStore).addCommunity(community('sky', sampleChannel('busy', { unread: true })));
  expect(listener.mock.calls).toMatchObject([[{ liveActive: 3 }], [{ liveActive: 3, communityUnread: 1 }]]);
  expect(counts.getSnapshot()).toBe(counts.getSnapshot());
  leave();
  live.set(4);
  expect(listener).toHaveBeenCalledTimes(2);
});

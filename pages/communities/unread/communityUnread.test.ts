import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { provide } from '#shell/kernel/service.ts';
import { type NotificationPolicySnapshot, notificationPolicy } from '#shell/navigation/badgeFacts.ts';
import { createShell } from '#shell/start/createShell.ts';
import { communityStore } from '../joined/communityStore.ts';
import { sampleChannel, sampleCommunity } from '../rules/sampleCommunity.ts';
import { communityUnread, countUnreadByCommunity } from './communityUnread.ts';

const community = (id: string, ...channels: ReturnType<typeof sampleChannel>[]) =>
  sampleCommunity({ id, currentUserMembershipUserId: 'linus', categories: [{ id: 'all', name: 'All', channels }] });
const nothingMuted: NotificationPolicySnapshot = { mutedCommunityIds: [], mutedChannelIds: [], doNotDisturb: false };

test('mentions count one by one, other unread channels once, muted places not at all', () => {
  const called = sampleChannel('called', { mentions: 3, unread: true });
  const busy = sampleChannel('busy', { unread: true });
  const communities = [
    community('sky', called, busy, sampleChannel('odd', { mentions: -2 }), called),
    community('sea', sampleChannel('quiet'), sampleChannel('muted', { mentions: 4 })),
    community('muted', called),
  ];
  const policy = { mutedCommunityIds: ['muted'], mutedChannelIds: ['muted'], doNotDisturb: true };
  expect(countUnreadByCommunity(communities, policy)).toEqual({ sky: 4 });
  const visited = { ...communities[0]!, currentUserMembershipUserId: undefined, publicReadEnabled: false };
  expect(countUnreadByCommunity([visited], nothingMuted)).toEqual({});
});

test('follows the communities and what the person mutes', () => {
  const policy = createStore(nothingMuted);
  const features = [
    { name: 'notifications', provides: [provide(notificationPolicy, { ...policy, setDoNotDisturb() {} })] },
  ];
  const { use } = createShell({ userId: 'linus', features, report: vi.fn() });
  const unread = use(communityUnread);
  const listener = vi.fn();
  const leave = unread.subscribe(listener);
  use(communityStore).addCommunity(community('sky', sampleChannel('busy', { unread: true })));
  policy.set({ ...nothingMuted, mutedChannelIds: ['busy'] });
  expect(listener.mock.calls).toMatchObject([[{ communityUnread: 1 }], [{ communityUnread: 0 }]]);
  expect(unread.getSnapshot()).toBe(unread.getSnapshot());
  leave();
  policy.set(nothingMuted);
  expect(listener).toHaveBeenCalledTimes(2);
});

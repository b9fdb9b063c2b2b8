import { afterEach, expect, test, vi } from 'vitest';
import { settingsService } from '#core/settings/settingsService.ts';
import { notificationCenter } from '#notifications/inbox/notificationCenter.ts';
import { createSampleCenter } from '#notifications/inbox/sampleNotifications.ts';
import { nativeNotificationService } from '#notifications/toasts/nativeNotificationService.ts';
import { provide } from '#shell/kernel/service.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import { feature as notices } from '../notices.feature.ts';
import { routeFriendNotification } from './routeFriendNotification.ts';

afterEach(() => void settingsService.updateNotificationSettings({ friendRequests: true }));

const event = {
  id: 'e',
  actor_id: 'ada',
  event_type: 'request_sent',
  request_id: 'r',
  created_at: '2026-01-01',
} as const;

test.each([
  [true, 1],
  [false, 0],
])(
  'with notices of friend requests wanted: %s, inbox and desktop hear of one %s times',
  async (friendRequests, times) => {
    const [add, showNotification] = [vi.fn(), vi.fn()];
    const provides = [
      provide(notificationCenter, { ...createSampleCenter(), add }),
      standIn(nativeNotificationService, { showNotification }),
    ];
    const shell = createShell({
      userId: 'linus',
      features: [notices, { name: 'neighbours', provides }],
      report: vi.fn(),
    });
    settingsService.updateNotificationSettings({ friendRequests });
    await routeFriendNotification(shell, event);
    expect([add, showNotification].map(({ mock }) => mock.calls.length)).toEqual([times, times]);
    if (!times) return;
    expect(add.mock.calls[0]![0]).toMatchObject({ title: 'New friend request', friendRequestId: 'r', actorId: 'ada' });
    expect(showNotification.mock.calls[0]![0]).toMatchObject({ body: 'Open Friends to review it.', tag: 'friend-e' });
  },
);

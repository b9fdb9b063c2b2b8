import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { featureFlagService } from '#core/flags/featureFlagService.ts';
import { keepChannel } from '#core/realtime/keepChannel.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { renderLocalNotificationCopy } from '#notifications/inbox/localNotificationCopy.ts';
import { notificationCenter } from '#notifications/inbox/notificationCenter.ts';
import { nativeNotificationService } from '#notifications/toasts/nativeNotificationService.ts';
import type { Stop } from '#shell/kernel/feature.ts';
import type { Shell } from '#shell/kernel/shell.ts';

/** Somebody has asked the person to be friends, or has accepted. */
interface FriendNotificationEvent {
  readonly id: string;
  readonly actor_id: string;
  readonly event_type: 'request_sent' | 'request_accepted';
  readonly request_id: string | null;
  readonly created_at: string;
}

/** Tells of a friendship's steps in the inbox and outside the window. */
export async function routeFriendNotification(shell: Shell, event: FriendNotificationEvent): Promise<void> {
  const { id, actor_id: userId, request_id: friendRequestId, created_at: createdAt } = event;
  const isAccepted = event.event_type === 'request_accepted';
  const { friendAcceptances, friendRequests } = settingsService.getSettings().notificationSettings;
  if (!(isAccepted ? friendAcceptances : friendRequests)) return;
  const localCopy = { kind: 'friend', event: isAccepted ? 'accepted' : 'requested' } as const;
  const copy = await renderLocalNotificationCopy(shell.features, localCopy, localizationService.getLanguage());
  if (shell.hasEnded) return;
  const category = isAccepted ? 'friend_acceptance' : 'friend_request';
  shell.use(notificationCenter).add({
    id: `friend-${id}`,
    category: 'system',
    preferenceCategory: category,
    localCopy,
    title: copy.title,
    preview: copy.preview,
    createdAt,
    actorId: userId,
    ...(friendRequestId && { friendRequestId }),
    context: { kind: 'system', label: copy.context, userId },
  });
  await shell.use(nativeNotificationService).showNotification({
    title: copy.title,
    body: copy.desktopBody,
    category,
    tag: `friend-${id}`,
    deepLink: 'zuvan://friends',
  });
}

/** Where cards outside the window tell of everything, nothing else has to. */
export function followFriendNotifications(shell: Shell): Stop | undefined {
  const client = serviceBackend.getClient();
  if (!client) return undefined;
  return keepChannel(client, {
    name: `friend-notifications:${shell.userId}`,
    listen(channel) {
      const filter = `recipient_id=eq.${shell.userId}`;
      const rows = { event: 'INSERT', schema: 'public', table: 'friend_request_notifications', filter } as const;
      channel.on<FriendNotificationEvent>('postgres_changes', rows, ({ new: event }) => {
        if (featureFlagService.isEnabled('DESKTOP_NOTIFICATIONS_ENABLED')) return;
        void routeFriendNotification(shell, event);
      });
    },
  });
}

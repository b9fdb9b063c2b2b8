import { deriveStore } from '#core/state/deriveStore.ts';
import { kept } from '#shell/kernel/kept.ts';
import { blockedUserIds, type DirectInbox, directInbox } from '#shell/navigation/badgeFacts.ts';

/** How many direct messages nobody has read yet. */
export const dmUnread = kept('dmUnread', ({ use }) =>
  deriveStore({ inbox: use(directInbox), blocked: use(blockedUserIds) }, ({ inbox, blocked }) =>
    countDirectMessages(inbox, blocked),
  ),
);

export function countDirectMessages(inbox: DirectInbox, blocked: readonly string[], now = Date.now()): number {
  const counted = inbox.conversations.filter(
    ({ archivedAt, participantUserId, mutedUntil }) =>
      !archivedAt && !blocked.includes(participantUserId) && !(mutedUntil && Date.parse(mutedUntil) > now),
  );
  return [...counted, ...inbox.groups].reduce((total, { unreadCount }) => total + unreadCount, 0);
}

import type { NotificationItem } from '#notifications/inbox/notificationItem.ts';

/** Whether the notice calls the person to one of these messages. */
export const isCallIn = (notice: NotificationItem, messages: readonly { readonly id: string }[]) =>
  (notice.category === 'mention' || notice.category === 'reply' || notice.localCopy?.kind === 'channelNews') &&
  messages.some(({ id }) => id === notice.context.messageId);

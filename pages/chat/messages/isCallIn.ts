import type { NotificationItem } from '#notifications/inbox/notificationItem.ts';

/** Whether the notice calls the person to one of these messages. */
export const isCallIn = ({ category, context }: NotificationItem, messages: readonly { readonly id: string }[]) =>
  (category === 'mention' || category === 'reply') && messages.some(({ id }) => id === context.messageId);

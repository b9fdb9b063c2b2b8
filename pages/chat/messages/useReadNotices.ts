import { useEffect, useRef } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { notificationCenter } from '#notifications/inbox/notificationCenter.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

/** What calls the person into a channel or a thread is no news in their inbox any more once they have read it there. */
export function useReadNotices(messages: readonly { readonly id: string }[], isReading: boolean): void {
  const inbox = useShell().use(notificationCenter);
  const unread = useStoreValue(inbox, ({ items }) =>
    items.filter(({ category, readAt }) => !readAt && (category === 'mention' || category === 'reply')),
  );
  /** Each is told once: a backend that refuses it would go on answering that it is unread. */
  const told = useRef(new Set<string>());
  useEffect(() => {
    if (!isReading) return;
    for (const { id, context } of unread) {
      if (told.current.has(id) || !messages.some(message => message.id === context.messageId)) continue;
      told.current.add(id);
      inbox.markRead(id);
    }
  }, [inbox, unread, messages, isReading]);
}

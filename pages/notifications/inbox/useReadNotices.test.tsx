import { act } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { notificationCenter } from './notificationCenter.ts';
import { sampleNotification } from './sampleNotifications.ts';
import { useReadNotices } from './useReadNotices.ts';

function Reader({ isReading }: { isReading: boolean }) {
  useReadNotices(({ category, context }) => category !== 'reaction' && context.messageId === 'm1', isReading);
  return null;
}

test.each([
  [true, ['call from elsewhere', 'reaction']],
  [false, ['call from elsewhere', 'call', 'reaction']],
])('what was read in its channel (%s) is read in the inbox', (isReading, left) => {
  const { shell } = renderInShell(<Reader isReading={isReading} />);
  const inbox = shell.use(notificationCenter);
  const on = (messageId: string) => ({ kind: 'message', label: '', messageId });
  act(() => {
    inbox.add(sampleNotification({ id: 'reaction', category: 'reaction', context: on('m1') }));
    inbox.add(sampleNotification({ id: 'call', category: 'mention', context: on('m1') }));
    inbox.add(sampleNotification({ id: 'call from elsewhere', category: 'reply', context: on('m2') }));
  });
  const unread = inbox.getSnapshot().items.filter(({ readAt }) => !readAt);
  expect(unread.map(({ id }) => id)).toEqual(left);
});

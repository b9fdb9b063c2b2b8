import { act, renderHook } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { sampleChannel } from '#communities/rules/sampleCommunity.ts';
import { createStore } from '#core/state/store.ts';
import { ShellProvider } from '#shell/kernel/ShellProvider.tsx';
import { createShell } from '#shell/start/createShell.ts';
import type { ChannelHistory } from '../history/channelHistory.ts';
import { sampleMessage } from '../history/sampleMessage.ts';
import { channelReadPosition } from '../messages/channelReadPosition.ts';
import { useReadPosition } from './useReadPosition.ts';

const upTo = (count: number): ChannelHistory => ({
  messages: Array.from({ length: count }, (_, at) => sampleMessage(at + 1)),
  hasOlder: false,
  hasNewer: false,
  status: 'ready',
});

test('what comes into a channel that somebody has left open is unread at their other computers too', () => {
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] });
  vi.spyOn(document, 'hasFocus').mockReturnValue(true);
  const shell = createShell({ userId: 'linus', features: [], report: vi.fn() });
  const markRead = vi.spyOn(shell.use(channelReadPosition), 'markRead').mockResolvedValue();
  const stop = shell.attention.start(createStore(false));
  onTestFinished(() => {
    stop();
    vi.useRealTimers();
    vi.restoreAllMocks();
  });
  shell.attention.show('stars', true);
  const channel = sampleChannel('stars');
  const { rerender } = renderHook(history => useReadPosition('sky', channel, history), {
    initialProps: upTo(1),
    wrapper: ({ children }) => <ShellProvider shell={shell}>{children}</ShellProvider>,
  });
  act(() => void vi.advanceTimersByTime(6 * 60_000));
  rerender(upTo(2));
  const told = () => markRead.mock.calls.map(([{ messageId }]) => messageId);
  expect(told()).toEqual(['m1']);
  act(() => void window.dispatchEvent(new Event('pointermove')));
  expect(told()).toEqual(['m1', 'm2']);
});

import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ShellProvider } from '#shell/kernel/ShellProvider.tsx';
import { createShell } from '#shell/start/createShell.ts';
import { type ThreadMessage, type ThreadNews, threadService } from '../threadService.ts';
import { useThread } from './useThread.ts';

const thread = { id: 't', communityId: 'sky', channelId: 'stars', parentMessageId: 'm', name: 'Cake?' };
const reply = (number: number): ThreadMessage => ({
  id: `r${number}`,
  threadId: 't',
  authorId: 'ada',
  body: '',
  createdAt: `2026-01-0${number}`,
});

const repliesOf = ({ thread }: ReturnType<typeof useThread>) => thread.state === 'there' && thread.data.replies;

test('a lost connection costs a thread no reply, and brings none back', async () => {
  let news: ThreadNews | undefined;
  const shell = createShell({ userId: 'linus', features: [], report: vi.fn() });
  const threads = shell.use(threadService);
  vi.spyOn(threads, 'subscribe').mockImplementation((_, given) => {
    news = given;
    return vi.fn();
  });
  vi.spyOn(threads, 'markRead').mockResolvedValue();
  vi.spyOn(threads, 'getSummary').mockResolvedValue({ ok: true, data: { replyCount: 4, unreadCount: 0 } });
  const list = vi.spyOn(threads, 'listMessages').mockResolvedValue({ ok: true, data: [reply(1), reply(2)] });
  const { result } = renderHook(() => useThread({ ...thread, createdBy: 'ada', createdAt: '' }), {
    wrapper: ({ children }) => <ShellProvider shell={shell}>{children}</ShellProvider>,
  });
  await vi.waitFor(() => expect(repliesOf(result.current)).toHaveLength(2));

  list.mockResolvedValue({ ok: true, data: [reply(2), reply(3), reply(4)] });
  act(() => {
    news!.onReply(reply(4));
    news!.onJoined!();
  });
  await vi.waitFor(() => expect(repliesOf(result.current)).toEqual([1, 2, 3, 4].map(reply)));

  // One was deleted while nobody could tell.
  list.mockResolvedValue({ ok: true, data: [reply(2), reply(4)] });
  act(() => news!.onJoined!());
  await vi.waitFor(() => expect(repliesOf(result.current)).toEqual([1, 2, 4].map(reply)));
});

test('whoever scrolls up in a long thread comes to its first reply', async () => {
  const shell = createShell({ userId: 'linus', features: [], report: vi.fn() });
  const threads = shell.use(threadService);
  vi.spyOn(threads, 'subscribe').mockReturnValue(vi.fn());
  vi.spyOn(threads, 'markRead').mockResolvedValue();
  vi.spyOn(threads, 'getSummary').mockResolvedValue({ ok: true, data: { replyCount: 150, unreadCount: 0 } });
  const all = Array.from({ length: 150 }, (_, at) => ({ ...reply(1), id: `${at}`, createdAt: `${1_000 + at}` }));
  const list = vi.spyOn(threads, 'listMessages');
  list.mockImplementation(async (_, __, most = 100) => ({ ok: true, data: all.slice(-most) }));
  const { result } = renderHook(() => useThread({ ...thread, createdBy: 'ada', createdAt: '' }), {
    wrapper: ({ children }) => <ShellProvider shell={shell}>{children}</ShellProvider>,
  });
  await vi.waitFor(() => expect(repliesOf(result.current)).toHaveLength(100));
  act(() => result.current.readFurther());
  await vi.waitFor(() => expect(repliesOf(result.current)).toEqual(all));
  act(() => result.current.readFurther());
  expect(list).toHaveBeenCalledTimes(2);
});

import { act, renderHook } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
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
  createdAt: `${1_000 + number}`,
});
const replies = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, at) => reply(first + at));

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
  vi.spyOn(threads, 'readParent').mockResolvedValue({ ok: true, data: reply(0) });
  vi.spyOn(threads, 'getSummary').mockResolvedValue({ ok: true, data: { replyCount: 103, unreadCount: 0 } });
  const list = vi.spyOn(threads, 'listMessages').mockResolvedValue({ ok: true, data: replies(1, 100) });
  const { result } = renderHook(() => useThread({ ...thread, createdBy: 'ada', createdAt: '' }), {
    wrapper: ({ children }) => <ShellProvider shell={shell}>{children}</ShellProvider>,
  });
  await vi.waitFor(() => expect(repliesOf(result.current)).toHaveLength(100));

  list.mockResolvedValue({ ok: true, data: replies(4, 103) });
  act(() => {
    news!.onReply(reply(103));
    news!.onJoined!();
  });
  await vi.waitFor(() => expect(repliesOf(result.current)).toEqual(replies(1, 103)));

  // One was deleted while nobody could tell.
  const without = (all: readonly ThreadMessage[]) => all.filter(({ id }) => id !== 'r50');
  list.mockResolvedValue({ ok: true, data: without(replies(3, 103)) });
  act(() => news!.onJoined!());
  await vi.waitFor(() => expect(repliesOf(result.current)).toEqual(without(replies(1, 103))));

  // Then all but two, the first among them.
  list.mockResolvedValue({ ok: true, data: [reply(2), reply(4)] });
  act(() => news!.onJoined!());
  await vi.waitFor(() => expect(repliesOf(result.current)).toEqual([reply(2), reply(4)]));
});

test('whoever scrolls up in a long thread comes to its first reply', async () => {
  const shell = createShell({ userId: 'linus', features: [], report: vi.fn() });
  const threads = shell.use(threadService);
  vi.spyOn(threads, 'subscribe').mockReturnValue(vi.fn());
  vi.spyOn(threads, 'markRead').mockResolvedValue();
  const parent = vi.spyOn(threads, 'readParent').mockResolvedValue({ ok: true, data: reply(0) });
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

  // Its author takes back what the thread is about, long gone from the page.
  parent.mockResolvedValue({ ok: true, data: { ...reply(0), deletedAt: '2000' } });
  act(() => void document.dispatchEvent(new Event('visibilitychange')));
  await vi.waitFor(() => expect(result.current.thread.data?.parent?.deletedAt).toBe('2000'));
});

test('what is answered in a thread that somebody has left open is unread at their other computers too', async () => {
  const hasFocus = vi.spyOn(document, 'hasFocus').mockReturnValue(true);
  const shell = createShell({ userId: 'linus', features: [], report: vi.fn() });
  onTestFinished(shell.attention.start(createStore(false)));
  const threads = shell.use(threadService);
  let news: ThreadNews | undefined;
  vi.spyOn(threads, 'subscribe').mockImplementation((_, given) => {
    news = given;
    return vi.fn();
  });
  const markRead = vi.spyOn(threads, 'markRead').mockResolvedValue();
  vi.spyOn(threads, 'readParent').mockResolvedValue({ ok: true, data: reply(0) });
  vi.spyOn(threads, 'getSummary').mockResolvedValue({ ok: true, data: { replyCount: 1, unreadCount: 0 } });
  vi.spyOn(threads, 'listMessages').mockResolvedValue({ ok: true, data: [reply(1)] });
  const { result } = renderHook(() => useThread({ ...thread, createdBy: 'ada', createdAt: '' }), {
    wrapper: ({ children }) => <ShellProvider shell={shell}>{children}</ShellProvider>,
  });
  await vi.waitFor(() => expect(repliesOf(result.current)).toHaveLength(1));
  hasFocus.mockReturnValue(false);
  act(() => void window.dispatchEvent(new Event('blur')));
  act(() => news!.onReply(reply(2)));
  expect(repliesOf(result.current)).toHaveLength(2);
  expect(markRead).not.toHaveBeenCalled();
  hasFocus.mockReturnValue(true);
  act(() => void window.dispatchEvent(new Event('focus')));
  expect(markRead).toHaveBeenCalledExactlyOnceWith('t');
});

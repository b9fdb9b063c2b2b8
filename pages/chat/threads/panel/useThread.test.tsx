import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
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

test('a lost connection costs a thread no reply', async () => {
  let news: ThreadNews | undefined;
  vi.spyOn(threadService, 'subscribe').mockImplementation((_, given) => {
    news = given;
    return vi.fn();
  });
  vi.spyOn(threadService, 'markRead').mockResolvedValue();
  vi.spyOn(threadService, 'getSummary').mockResolvedValue({ ok: true, data: { replyCount: 4, unreadCount: 0 } });
  const list = vi.spyOn(threadService, 'listMessages').mockResolvedValue({ ok: true, data: [reply(1), reply(2)] });
  const { result } = renderHook(() => useThread({ ...thread, createdBy: 'ada', createdAt: '' }));
  await vi.waitFor(() => expect(repliesOf(result.current)).toHaveLength(2));

  list.mockResolvedValue({ ok: true, data: [reply(2), reply(3), reply(4)] });
  act(() => {
    news!.onReply(reply(4));
    news!.onJoined!();
  });
  await vi.waitFor(() => expect(repliesOf(result.current)).toEqual([1, 2, 3, 4].map(reply)));
});

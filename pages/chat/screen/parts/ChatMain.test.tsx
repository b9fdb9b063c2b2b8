import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { sampleChannel, sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { type ForumPost, forumPostService } from '../../forum/forumPostService.ts';
import { ChatMain } from './ChatMain.tsx';

const post = (title: string): ForumPost => ({
  id: title,
  communityId: 'sky',
  channelId: 'help',
  parentMessageId: `${title}-root`,
  threadId: `${title}-thread`,
  title,
  body: title,
  authorId: 'ada',
  tags: [],
  status: 'open',
  createdAt: '2026-01-01T00:00:00Z',
  lastActivityAt: '2026-01-01T00:00:00Z',
});

test('the post of a link that is long in coming takes no place from the one that somebody has opened since', async () => {
  const linked = Promise.withResolvers<ServiceResult<ForumPost>>();
  const forum = {
    listPosts: async () => ({ ok: true, data: [post('Mirrors')] }) as const,
    findPost: () => linked.promise,
    createPost: vi.fn(),
    follow: () => () => {},
  };
  renderInShell(
    <ChatMain
      community={sampleCommunity()}
      channel={sampleChannel('help', { type: 'forum' })}
      target={{ messageId: 'Comet-root' }}
    />,
    [{ name: 'forum', provides: [provide(forumPostService, forum)] }],
  );
  fireEvent.click(await screen.findByText('Mirrors'));
  await act(async () => linked.resolve({ ok: true, data: post('Comet') }));
  expect(screen.getByRole('complementary').ariaLabel).toBe('Thread: Mirrors');
});

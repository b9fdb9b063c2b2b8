import { act, fireEvent, screen } from '@testing-library/react';
import { test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { failure } from '#core/values/serviceResult.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { FeedComment } from '../items/mentionFeedItem.ts';
import { sampleFeedItem } from '../items/sampleFeedItem.ts';
import { feedCommentService } from './feedCommentService.ts';
import { MentionCommentPreviews } from './MentionCommentPreviews.tsx';

const say = (body: string): FeedComment => ({ id: body, authorId: 'ada', body, createdAt: '2026-01-01T12:00:00Z' });
const said = createStore(['Third', 'Second', 'First'].map(say));

function Post() {
  const all = useStoreValue(said);
  return (
    <MentionCommentPreviews item={sampleFeedItem(1, { commentCount: all.length, commentPreview: all.slice(0, 2) })} />
  );
}

test('comments that couldn’t be read are asked for again', async () => {
  const list = vi.spyOn(feedCommentService, 'listFeedComments').mockResolvedValueOnce(failure('NETWORK'));
  list.mockResolvedValueOnce({ ok: true, data: said.getSnapshot() });
  renderInShell(<Post />);
  fireEvent.click(screen.getByRole('button', { name: 'Show 1 more comment' }));
  fireEvent.click(await screen.findByRole('button', { name: 'Retry' }));
  await screen.findByText('First');
});

test('whoever reads all comments keeps them before their eyes while another one comes', async () => {
  const list = vi
    .spyOn(feedCommentService, 'listFeedComments')
    .mockResolvedValueOnce({ ok: true, data: said.getSnapshot() });
  list.mockReturnValue(new Promise(() => {}));
  renderInShell(<Post />);
  fireEvent.click(screen.getByRole('button', { name: 'Show 1 more comment' }));
  await screen.findByText('First');
  act(() => said.update(all => [say('Fourth'), ...all]));
  screen.getByText('First');
});

test('whoever has blocked those who commented last still finds what others have said', async () => {
  const others = [{ ...say('Hello'), authorId: 'grace' }];
  const list = vi.spyOn(feedCommentService, 'listFeedComments').mockResolvedValueOnce({ ok: true, data: others });
  const provides = [provide(blockedUserIds, createStore(['ada']))];
  renderInShell(<Post />, [{ name: 'blocking', provides }]);
  fireEvent.click(screen.getByRole('button', { name: /^Show \d more comment/ }));
  await screen.findByText('Hello');
  list.mockRestore();
});

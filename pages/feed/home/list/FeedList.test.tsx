import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { openProfile } from '#people/opening/openProfile.ts';
import { view } from '#shell/navigation/view.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { readingPlace } from '../../items/readingPlace.ts';
import { sampleFeedItem } from '../../items/sampleFeedItem.ts';
import { FeedList } from './FeedList.tsx';

test('whoever went from a post to a profile reads on at that post', async () => {
  const profile = view('profile', { load: async () => () => null });
  const items = [sampleFeedItem(2), sampleFeedItem(1)];
  const list = (
    <ScrollArea>
      <FeedList items={items} hasMore={false} isLoadingMore={false} />
    </ScrollArea>
  );
  const { shell, unmount } = renderInShell(list, [{ name: 'people', shows: [profile] }]);
  const [comment] = await screen.findAllByRole('button', { name: 'Comment' });
  fireEvent.click(comment!);
  await act(() => openProfile(shell, 'ada'));
  unmount();
  expect(shell.use(readingPlace).find()).toBe('mention-m2');
});

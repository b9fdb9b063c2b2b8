import { expect, test } from 'vitest';
import { stubLocalStorage } from '#core/storage/sampleStorage.ts';
import { createFeedUiState } from './feedUiStateStore.ts';

test('the feed stands as it was left; what an older version stored counts where it makes sense', () => {
  const { items } = stubLocalStorage();
  items.set('zuvan.feed-ui-state.v1', '{"tab":"trending","filter":"week","seenStoryIds":["old",1]}');
  const feed = createFeedUiState();
  expect(feed.getSnapshot()).toEqual({ tab: 'feed', filter: 'week', seenStoryIds: ['old'] });
  feed.setSelection('following', null);
  for (let story = 0; story < 500; story += 1) feed.markStorySeen(`${story}`);
  feed.markStorySeen('499');
  const { seenStoryIds, ...selection } = createFeedUiState().getSnapshot();
  expect([selection, seenStoryIds.length, seenStoryIds[0]]).toEqual([{ tab: 'following', filter: null }, 500, '0']);
  feed.resetLayoutState();
  expect(createFeedUiState().getSnapshot()).toEqual({ tab: 'feed', filter: null, seenStoryIds: [] });
});

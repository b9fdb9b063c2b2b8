import { expect, test } from 'vitest';
import type { OtherEntry } from '../feedEntry.ts';
import { sampleFeedItem } from '../sampleFeedItem.ts';
import { createFeedPages } from './createFeedPages.ts';

const at = (minute: number) => new Date(minute * 60_000).toISOString();
const entry = (id: string, minute: number): OtherEntry => ({
  id,
  kind: 'radio',
  communityId: 'waves',
  authorId: 'ada',
  mentionedUserIds: [],
  createdAt: at(minute),
  isUnread: true,
  isSaved: false,
  Card: () => null,
});

test('what others tell waits where it would move what is read, and keeps its place until then', async () => {
  const items = [60, 50, 40, 30, 20].map(minute => sampleFeedItem(minute));
  const page = { items, hasMore: false, nextCursor: null };
  const reader = {
    listPage: async () => ({ ok: true, data: page }) as const,
    listSources: async () => ({ ok: true, data: items }) as const,
  };
  const feed = createFeedPages({ reader, userId: 'ben', complain: () => {} });
  await feed.readHead('reconnect');
  const places = () => {
    const { others, waitingOthers } = feed.state.getSnapshot();
    return [others, waitingOthers].map(list =>
      list.map(({ id, createdAt }) => `${id} ${Date.parse(createdAt) / 60_000}`),
    );
  };
  feed.takeOthers([entry('planned', 45)]);
  feed.setHold('news');
  feed.takeOthers([entry('planned', 45), entry('late', 55), entry('old', 10)]);
  expect(places()).toEqual([['planned 45', 'old 10'], ['late 55']]);
  feed.takeOthers([entry('planned', 70), entry('old', 10)]);
  expect(places()).toEqual([['planned 45', 'old 10'], ['planned 70']]);
  feed.reveal();
  expect(places()).toEqual([['planned 70', 'old 10'], []]);
});

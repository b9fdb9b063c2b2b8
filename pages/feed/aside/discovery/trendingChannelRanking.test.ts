import { expect, test } from 'vitest';
import { sampleChannel, sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import type { MentionFeedItem } from '../../items/mentionFeedItem.ts';
import { sampleFeedItem } from '../../items/sampleFeedItem.ts';
import { topTrendingChannels } from './trendingChannelRanking.ts';

const now = Date.parse('2030-01-10T12:00:00Z');
let number = 0;
const post = (channelId: string, authorId: string, hoursAgo: number, changes: Partial<MentionFeedItem> = {}) => {
  number += 1;
  const createdAt = new Date(now - hoursAgo * 3_600_000).toISOString();
  return sampleFeedItem(number, { channelId, authorId, createdAt, ...changes });
};
const reactions = (count: number) => [{ emoji: '👍', count, reactedByCurrentUser: false }];

const channels = [
  sampleChannel('stars'),
  sampleChannel('night'),
  sampleChannel('moon'),
  sampleChannel('private', { isPrivate: true }),
  sampleChannel('room', { type: 'voice' }),
];
const sky = (changes = {}) =>
  sampleCommunity({
    visibility: 'public',
    discoveryListed: true,
    categories: [{ id: 'talk', name: 'Talk', position: 0, channels }],
    ...changes,
  });
const newest = post('moon', 'zoe', 0);

test('people count more than posts, and each person’s first post more than their others', () => {
  const posts = [
    post('stars', 'ada', 10, { reactions: reactions(4), commentCount: 12 }),
    post('stars', 'ada', 2),
    post('stars', 'ben', 36, { reactions: reactions(25), commenterIds: ['cem', 'ada'] }),
    ...Array.from({ length: 9 }, () => post('night', 'dora', 1)),
    newest,
  ];
  const found = topTrendingChannels(posts, [sky()], 3);
  expect(found.map(({ channel, score, engagement }) => [channel.id, score, engagement])).toEqual([
    ['stars', 34.416667, 24],
    ['night', 11.986111, 0],
    ['moon', 6, 0],
  ]);
});

test.each([
  ['older than three days', post('stars', 'ada', 73), {}],
  ['in a private channel', post('private', 'ada', 1), {}],
  ['in a voice room', post('room', 'ada', 1), {}],
  ['in a community that is listed nowhere', post('stars', 'ada', 1), { discoveryListed: false }],
  ['in a private community', post('stars', 'ada', 1), { visibility: 'private' }],
])('nothing trends that is %s', (_, hidden, changes) => {
  const found = topTrendingChannels([hidden, newest], [sky(changes)], 3);
  expect(found.map(({ channel }) => channel.id)).toEqual(Object.keys(changes).length ? [] : ['moon']);
});

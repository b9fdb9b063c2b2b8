import { expect, test } from 'vitest';
import { parseRewardLink } from './rewardLink.ts';

const grantId = '0b6f3e5a-9c1d-4e2f-8a7b-1c2d3e4f5a6b';
const feed = `https://corvela.test/feed?app=1&reward=${grantId.toUpperCase()}`;

test.each<[string, ReturnType<typeof parseRewardLink>]>([
  [feed, { grantId, action: 'view' }],
  [`${feed}&rewardAction=share`, { grantId, action: 'share' }],
  [`${feed}&rewardAction=view`, null],
  [`${feed}&rewardAction=share&rewardAction=share`, null],
  [`${feed}&reward=${grantId}`, null],
  [feed.replace('app=1', 'app=2'), null],
  [feed.replace('/feed', '/'), null],
  ['https://corvela.test/feed?app=1&reward=soon', null],
])('%s', (address, link) => {
  expect(parseRewardLink(address)).toEqual(link);
});

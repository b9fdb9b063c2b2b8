import { expect, test } from 'vitest';
import { sampleCommunity } from '../../rules/sampleCommunity.ts';
import { chooseCommunities } from './hubCommunities.ts';

test.each(['indie', 'INDIE', 'izmir', 'oyuncuları'])('finds “Indie İzmir Oyunculari” with “%s”', search => {
  const community = sampleCommunity({ name: 'Indie İzmir Oyunculari' });
  const choice = { userId: 'ada', filter: 'all', search, unreadById: {}, live: new Set<string>() } as const;
  expect(chooseCommunities([community, sampleCommunity()], choice)).toEqual([community]);
});

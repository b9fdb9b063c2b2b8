import type { SupabaseClient } from '@supabase/supabase-js';
import { expect, test, vi } from 'vitest';
import { sampleCommunity } from '../rules/sampleCommunity.ts';
import { createCommunityList } from './communityList.ts';
import { followMemberships, isOutdated } from './followMemberships.ts';

test.each([
  ['2026-01-01T12:00:02Z', '2026-01-01T12:00:01+00:00', true],
  ['2026-01-01T12:00:02Z', '2026-01-01T12:00:02+00:00', false],
  ['2026-01-01T12:00:02Z', '2026-01-01T12:00:03+00:00', false],
  [undefined, '2026-01-01T12:00:01Z', false],
])('of a community as it was at %s, news of %s are outdated: %s', (updatedAt, updated_at, expected) => {
  expect(isOutdated({ updatedAt }, { updated_at })).toBe(expected);
});

test('whoever is let back in before it is known here that they were out is looked for again', () => {
  const tell = new Map<string, (news: object) => void>();
  const channel = {
    on(_: string, { event }: { event: string }, listener: (news: object) => void) {
      tell.set(event, listener);
      return channel;
    },
    subscribe: () => channel,
  };
  const client = { channel: () => channel, removeChannel: async () => 'ok' } as unknown as SupabaseClient;
  const communities = createCommunityList();
  communities.addCommunity(sampleCommunity({ currentUserMembershipUserId: 'linus' }));
  const reloadCommunities = vi.fn(async () => {});
  const reloadStructure = async () => {};
  const stop = followMemberships(client, { userId: 'linus', communities, reloadCommunities, reloadStructure });
  const enter = (id: string) => tell.get('INSERT')!({ new: { id, community_id: 'sky' } });
  enter('membership-of-linus');
  expect(reloadCommunities).not.toHaveBeenCalled();
  enter('next-membership-of-linus');
  expect(reloadCommunities).toHaveBeenCalledOnce();
  stop();
});

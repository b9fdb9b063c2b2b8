import { afterEach, expect, test, vi } from 'vitest';
import * as releaseManifest from '#core/config/releaseManifest.ts';
import type { DeepLinkAction } from '#shell/links/deepLink.ts';
import { sampleChannel, sampleCommunity } from '../rules/sampleCommunity.ts';
import { deepLinkDestinationGate, type GateContext } from './deepLinkDestinationGate.ts';

const hidden = { isPrivate: true, publicReadEnabled: false };
const channels = [sampleChannel('stars'), sampleChannel('vault', hidden), sampleChannel('stage', { type: 'voice' })];
const categories = [{ id: 'talk', name: 'Talk', channels }];
const sky = sampleCommunity({ categories });
const said: Record<string, { authorId: string; deletedAt?: string }> = {
  kept: { authorId: 'ada' },
  gone: { authorId: 'ada', deletedAt: '2030-01-01' },
  rude: { authorId: 'grace' },
};

function ask(link: DeepLinkAction, changes: Partial<GateContext> = {}): string {
  const result = deepLinkDestinationGate.validate(link, {
    currentUserId: 'linus',
    communities: [
      sky,
      sampleCommunity({ id: 'closed', publicReadEnabled: false }),
      sampleCommunity({ id: 'waves', kind: 'radio' }),
    ],
    blockedUserIds: ['grace'],
    findMessage: (_, messageId) => said[messageId],
    ...changes,
  });
  return result.allowed ? 'allowed' : String(result.reason);
}

const stars = { type: 'community', communityId: 'sky', channelId: 'stars' } as const;
const vault = { ...stars, channelId: 'vault' };
const visitor = { currentUserId: 'nora' };

test.each<[DeepLinkAction, answer: string, context?: Partial<GateContext>]>([
  [{ type: 'invite', code: 'abc' }, 'allowed', { currentUserId: undefined }],
  [{ type: 'friends' }, 'Sign in before', { currentUserId: undefined }],
  [{ type: 'friends' }, 'allowed'],
  [{ type: 'meeting', communityId: 'sky', roomId: 'r' }, 'destination is not included'],
  [{ type: 'directMessage', conversationId: '' }, 'direct message link is invalid'],
  [{ type: 'profileUser', userId: 'ada' }, 'profile link is invalid'],
  [{ type: 'profileUser', userId: '3F2B8C1A-5D4E-4F60-9A7B-0C1D2E3F4A5B' }, 'allowed'],
  [
    { type: 'business', target: { businessSlug: '..', productSlug: null, variantId: null, countryCode: null } },
    'Business link is invalid',
  ],
  [{ type: 'community', communityId: 'sea' }, 'destination is no longer available'],
  [{ type: 'community', communityId: 'waves' }, 'community type is not included'],
  [{ type: 'community', communityId: 'closed' }, 'allowed'],
  [{ type: 'community', communityId: 'closed' }, 'destination is private', visitor],
  [stars, 'allowed', visitor],
  [vault, 'allowed'],
  [vault, 'channel is private or no longer accessible', visitor],
  [{ ...stars, channelId: 'nowhere' }, 'outside V1 Core', visitor],
  [{ ...stars, messageId: 'unknown' }, 'allowed'],
  [{ ...stars, messageId: 'kept' }, 'allowed'],
  [{ ...stars, messageId: 'gone' }, 'message is no longer available'],
  [{ ...stars, messageId: 'rude' }, 'author is blocked'],
])('%j: …%s…', (link, answer, context) => expect(ask(link, context)).toContain(answer));

afterEach(() => vi.restoreAllMocks());

test('asks more of links whose time has not come yet', () => {
  vi.spyOn(releaseManifest, 'isReleaseFeatureEnabled').mockReturnValue(true);
  expect(ask({ type: 'radio', communityId: 'waves', sessionId: 's' })).toBe('allowed');
  expect(ask({ type: 'radio', communityId: 'sky', sessionId: 's' })).toContain('Radio session');
  expect(ask({ type: 'podcast', communityId: 'waves', episodeId: 'e' })).toContain('Podcast episode');
  expect(ask({ type: 'meeting', communityId: 'sky', roomId: 'r' }, visitor)).toContain('Join this community');
  expect(ask({ type: 'meetingChat', communityId: 'sky', channelId: 'stars', roomId: 'r' })).toBe('allowed');
});

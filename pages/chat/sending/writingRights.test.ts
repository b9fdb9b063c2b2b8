import { expect, test } from 'vitest';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { sampleChannel, sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { getWritingRights } from './writingRights.ts';

test.each([
  [undefined, 'sendAnnouncementsOnly'],
  [true, undefined],
  [false, 'sendNotAllowed'],
])('a member who is in a meeting that lets them write (%s) is kept from announcements by %s', (canWrite, reason) => {
  const community = sampleCommunity();
  const channel = { ...sampleChannel('news'), type: 'announcement' as const };
  const meeting = canWrite === undefined ? undefined : { roomId: 'board', sessionId: 'one', canWrite };
  const rights = getWritingRights(getCommunityAccess('linus', community), channel, meeting);
  expect(rights.sendBlockReason).toBe(reason);
});

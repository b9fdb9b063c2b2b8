import { expect, test, vi } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import * as releaseManifest from '#core/config/releaseManifest.ts';
import { createStore } from '#core/state/store.ts';
import { provide } from '#shell/kernel/service.ts';
import { activeVoiceRooms } from '#shell/navigation/badgeFacts.ts';
import { createShell } from '#shell/start/createShell.ts';
import { radioLive } from './radioLive.ts';

test('radio rooms count once each, in releases that have radio', () => {
  const room = {
    communityId: 'waves',
    channelId: 'air',
    participantCount: 2,
    participants: [],
  } as const;
  const rooms = createStore([
    room,
    room,
    { ...room, channelId: 'day', participantCount: 0 },
    { ...room, communityId: 'sky' },
  ]);
  const count = () => {
    const features = [{ name: 'voice', provides: [provide(activeVoiceRooms, rooms)] }];
    const { use } = createShell({ userId: 'linus', features, report: vi.fn() });
    use(communityStore).replaceCommunities([sampleCommunity({ id: 'waves', kind: 'radio' }), sampleCommunity()]);
    return use(radioLive).getSnapshot();
  };
  expect(count()).toBe(0);
  const release = vi.spyOn(releaseManifest, 'isReleaseFeatureEnabled').mockReturnValue(true);
  expect(count()).toBe(1);
  release.mockRestore();
});

import { discoveryNews } from '#communities/discovery/discoveryNews.ts';
import { communityHomeNews } from '#communities/surfaces/communityHomePlaces.ts';
import { liveShares } from '#feed/liveNow/liveShares.ts';
import { profileSections } from '#people/profile/profilePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { liveShareCount } from '#shell/navigation/badgeFacts.ts';
import { roomMarks } from '#voice/rooms/roomMarks.ts';
import { directoryCount } from './directoryCount.ts';
import { homeShares } from './homeShares.ts';

export const feature: Feature = {
  name: 'liveShares',
  provides: [provide(liveShares, homeShares), provide(liveShareCount, directoryCount)],
  adds: [
    add(roomMarks, 10, { name: 'recorded', load: async () => (await import('./RecordedMark.tsx')).RecordedMark }),
    add(discoveryNews, 10, { name: 'live', load: async () => (await import('../liveNow/PublicLive.tsx')).PublicLive }),
    add(profileSections, 5, { name: 'live', load: async () => (await import('./LiveHere.tsx')).LiveOfPerson }),
    add(communityHomeNews, 10, { name: 'live', load: async () => (await import('./LiveHere.tsx')).LiveOfCommunity }),
  ],
};

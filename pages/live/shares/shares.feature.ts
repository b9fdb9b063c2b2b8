/*
 * Connects live streams with the rest of the application. It supplies three services that other
 * areas declare, and adds a mark for voice rooms as well as news, a source and a shelf for
 * community screens. The services are imported at once, while the modules behind the added entries
 * are imported only when their load or read is called.
 */
import { discoveryNews, discoveryShelves } from '#communities/discovery/discoveryNews.ts';
import { discoverySources } from '#communities/discovery/discoverySources.ts';
import { communityHomeNews } from '#communities/surfaces/communityHomePlaces.ts';
import { liveCommunities } from '#communities/surfaces/liveCommunities.ts';
import { liveShares } from '#feed/liveNow/liveShares.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { liveShareCount } from '#shell/navigation/badgeFacts.ts';
import { roomMarks } from '#voice/rooms/roomMarks.ts';
import { communitiesOnAir } from './communitiesOnAir.ts';
import { directoryCount } from './directoryCount.ts';
import { homeShares } from './homeShares.ts';

export const feature: Feature = {
  name: 'liveShares',
  provides: [
    provide(liveShares, homeShares),
    provide(liveShareCount, directoryCount),
    provide(liveCommunities, communitiesOnAir),
  ],
  adds: [
    add(roomMarks, 10, { name: 'recorded', load: async () => (await import('./RecordedMark.tsx')).RecordedMark }),
    add(discoveryNews, 10, { name: 'live', load: async () => (await import('../liveNow/PublicLive.tsx')).PublicLive }),
    add(discoverySources, 10, {
      group: 'live',
      // The entries with load hand over a component. This one calls the imported function with the
      // shell and returns what it reads.
      read: async shell => (await import('../liveNow/readPublicLive.tsx')).readPublicLive(shell),
    }),
    add(discoveryShelves, 10, {
      name: 'creators',
      load: async () => (await import('../liveNow/PublicCreators.tsx')).PublicCreators,
    }),
    add(communityHomeNews, 10, { name: 'live', load: async () => (await import('./LiveHere.tsx')).LiveOfCommunity }),
  ],
};

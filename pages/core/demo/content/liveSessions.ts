/*
 * Makes the live sessions that the demo shows. The outlines hold what differs between them, and
 * the map at the end adds the ids, the broadcaster's names and the one community and channel that
 * they share. Start times are worked out as the module loads.
 */
import type { DemoLiveSession } from '../demoData.ts';
import { type DemoPerson, demoPeople } from '../mockMembers.ts';
import { timeFromNow } from './timeFromNow.ts';

const { me, ines, tom, selin, joost } = demoPeople;

type Outline = Pick<DemoLiveSession, 'title' | 'category' | 'applicationName' | 'viewerCount' | 'tags'> & {
  broadcaster: DemoPerson;
  /**
   * Positive for the past; the map negates it for timeFromNow.
   */
  minutesAgo: number;
  /**
   * Independent of viewerCount: the first session has 38 viewers but two people here, which with
   * the broadcaster makes a participantCount of 3.
   */
  watchedBy: readonly DemoPerson[];
};

/**
 * The order fixes the ids: the first entry becomes demo-live-1 in demo-room-1, so one inserted
 * before it renumbers the rest.
 */
const outlines: readonly Outline[] = [
  {
    title: 'Repotting forty seedlings, one cup of tea each',
    category: 'chat',
    applicationName: 'Camera',
    viewerCount: 38,
    tags: ['garden', 'calm'],
    broadcaster: ines,
    minutesAgo: 50,
    watchedBy: [tom, joost],
  },
  {
    title: 'Charts for beginners: reading a tide table',
    category: 'education',
    applicationName: 'Tide Tables',
    viewerCount: 112,
    tags: ['sailing', 'maps'],
    broadcaster: tom,
    minutesAgo: 25,
    watchedBy: [],
  },
  {
    title: 'A city of bridges, and no money left',
    category: 'game',
    applicationName: 'Bridgewright',
    viewerCount: 264,
    tags: ['building', 'puzzle'],
    broadcaster: joost,
    minutesAgo: 95,
    watchedBy: [ines],
  },
  {
    title: 'Silent film night with live records',
    category: 'watch_together',
    applicationName: 'Projector',
    viewerCount: 71,
    tags: ['film', 'music'],
    broadcaster: selin,
    minutesAgo: 12,
    watchedBy: [tom],
  },
];

export const demoLiveSessions: readonly DemoLiveSession[] = outlines.map(
  ({ broadcaster, minutesAgo, watchedBy, ...session }, index) => ({
    ...session,
    id: `demo-live-${index + 1}`,
    livekitRoomName: `demo-room-${index + 1}`,
    communityId: 'demo-rooftop',
    communityName: 'Rooftop Gardeners',
    channelId: 'demo-rooftop-potting-shed',
    channelName: 'potting-shed',
    broadcasterUserId: broadcaster.userId,
    broadcasterDisplayName: broadcaster.displayName,
    broadcasterUsername: broadcaster.username,
    status: 'live',
    startedAt: timeFromNow(-minutesAgo),
    endedAt: null,
    participantCount: watchedBy.length + 1,
    previewUpdatedAt: null,
    friendViewerIds: watchedBy.filter(person => person.userId !== me.userId).map(({ userId }) => userId),
    isRecorded: false,
    relevanceScore: session.viewerCount,
  }),
);

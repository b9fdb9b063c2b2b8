import { demoLiveSessions } from './content/liveSessions.ts';
import { demoNotifications } from './content/notifications.ts';
import { demoPublishers, demoSchedules } from './content/publishers.ts';

type DemoLiveCategory = 'game' | 'chat' | 'education' | 'watch_together' | 'other';

export interface DemoLiveSession {
  id: string;
  livekitRoomName: string;
  communityId: string;
  communityName: string;
  channelId: string;
  channelName: string;
  broadcasterUserId: string;
  broadcasterDisplayName: string;
  broadcasterUsername: string;
  title: string;
  category: DemoLiveCategory;
  applicationName: string;
  status: 'live';
  startedAt: string;
  endedAt: null;
  viewerCount: number;
  participantCount: number;
  previewUpdatedAt: null;
  friendViewerIds: string[];
  isRecorded: boolean;
  relevanceScore: number;
  tags: string[];
}

export interface DemoSchedule {
  id: string;
  publisherUserId: string;
  publisherDisplayName: string;
  publisherUsername: string;
  publisherAvatarUrl: string | null;
  publisherBadgeType: string | null;
  title: string;
  category: DemoLiveCategory;
  languageCode: string;
  scheduledStartAt: string;
  timezone: string;
  tags: readonly string[];
}

export interface DemoPublisher {
  userId: string;
  displayName: string;
  username: string;
  avatarUrl: string | null;
  accountKind: 'creator' | 'publisher';
  badgeType: string | null;
  bio: string;
  categories: readonly string[];
  nextScheduleTitle: string | null;
  nextScheduleAt: string | null;
}

export interface DemoNotification {
  id: string;
  category: 'mention' | 'system';
  preferenceCategory?: string;
  title: string;
  preview: string;
  localCopy?: { kind: 'friend'; event: 'requested' | 'accepted'; actor: string };
  createdAt: string;
  readAt?: string;
  actorId: string;
  context: {
    kind: string;
    label: string;
    communityId?: string;
    channelId?: string;
    messageId?: string;
    userId?: string;
  };
}

/** Joining and leaving answer the new number of viewers, or null for an unknown session. */
export interface DemoData {
  listDemoLiveSessions(): DemoLiveSession[];
  findDemoLiveSession(id: string): DemoLiveSession | undefined;
  hasDemoLiveSession(id: string): boolean;
  joinDemoLiveViewer(id: string): number | null;
  leaveDemoLiveViewer(id: string): number | null;
  readonly demoSchedules: readonly DemoSchedule[];
  getDemoScheduleReminders(): ReadonlySet<string>;
  /** False for an unknown schedule. */
  setDemoScheduleReminder(scheduleId: string, on: boolean): boolean;
  readonly demoPublishers: readonly DemoPublisher[];
  readonly demoCategoryCounts: readonly { category: DemoLiveCategory; liveCount: number }[];
  readonly demoNotifications: readonly DemoNotification[];
}

export function createDemoData(): DemoData {
  const sessions = new Map(demoLiveSessions.map(session => [session.id, session]));
  const reminders = new Set<string>();

  function changeViewers(id: string, difference: number): number | null {
    const session = sessions.get(id);
    if (!session) return null;
    const viewerCount = Math.max(0, session.viewerCount + difference);
    sessions.set(id, { ...session, viewerCount });
    return viewerCount;
  }

  return {
    listDemoLiveSessions: () => [...sessions.values()],
    findDemoLiveSession: id => sessions.get(id),
    hasDemoLiveSession: id => sessions.has(id),
    joinDemoLiveViewer: id => changeViewers(id, 1),
    leaveDemoLiveViewer: id => changeViewers(id, -1),
    demoSchedules,
    getDemoScheduleReminders: () => reminders,
    setDemoScheduleReminder(scheduleId, on) {
      if (!demoSchedules.some(({ id }) => id === scheduleId)) return false;
      if (on) reminders.add(scheduleId);
      else reminders.delete(scheduleId);
      return true;
    },
    demoPublishers,
    demoCategoryCounts: countByCategory(),
    demoNotifications,
  };
}

export const demoData = createDemoData();

function countByCategory(): DemoData['demoCategoryCounts'] {
  const counts = new Map<DemoLiveCategory, number>();
  for (const { category } of demoLiveSessions) counts.set(category, (counts.get(category) ?? 0) + 1);
  return [...counts].map(([category, liveCount]) => ({ category, liveCount }));
}

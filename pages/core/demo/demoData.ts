export interface DemoLiveSession {
  id: string;
  title: string;
  communityName: string;
  broadcasterDisplayName: string;
  category: 'game' | 'chat' | 'education' | 'watch_together' | 'other';
  tags: string[];
  viewerCount: number;
  friendViewerIds: string[];
}

/** Joining and leaving answer the new number of viewers, or null for an unknown session. */
export interface DemoData {
  listDemoLiveSessions(): DemoLiveSession[];
  findDemoLiveSession(id: string): DemoLiveSession | undefined;
  hasDemoLiveSession(id: string): boolean;
  joinDemoLiveViewer(id: string): number | null;
  leaveDemoLiveViewer(id: string): number | null;
  readonly demoSchedules: readonly { id: string; scheduledStartAt: string }[];
  getDemoScheduleReminders(): ReadonlySet<string>;
  setDemoScheduleReminder(scheduleId: string, on: boolean): boolean;
  readonly demoCategoryCounts: readonly { category: DemoLiveSession['category']; liveCount: number }[];
}

export declare const demoData: DemoData;

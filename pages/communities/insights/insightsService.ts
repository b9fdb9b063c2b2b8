import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/** How a community has been doing lately, in numbers: nobody is named. */
export interface CommunityInsights {
  readonly generatedAt: string;
  readonly windowDays: number;
  readonly memberCount: number;
  readonly newMembers: number;
  /** Those who wrote something. */
  readonly activeMembers: number;
  readonly messagesTotal: number;
  readonly activeChannels: number;
  /** The busiest first. */
  readonly messagesByChannel: readonly { readonly id: string; readonly name: string; readonly count: number }[];
  readonly voiceSessions: number;
  readonly voiceParticipantMinutes: number;
  readonly voicePeakConcurrent: number;
  readonly openReports: number;
  readonly reportsTotal: number;
}

interface InsightsRow {
  generated_at: string;
  window_days: number;
  member_count: number;
  new_members: number;
  active_members: number;
  messages_total: number;
  active_channels: number;
  /** Null where nobody has written anything. */
  messages_by_channel: readonly { channel_id: string; channel_name: string; message_count: number }[] | null;
  voice_sessions: number;
  voice_participant_minutes: number;
  voice_peak_concurrent: number;
  open_reports: number;
  reports_total: number;
}

const usualWindow = 30;
const unavailable = failure('INSIGHTS_FAILED', 'Community insights could not be loaded.');

export const createInsightsService = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  /** For those who manage the community: the last days, 90 at most. */
  read(communityId: string, days = usualWindow): Promise<ServiceResult<CommunityInsights>> {
    const wish = { target_community_id: communityId, window_days: Math.min(90, Math.max(1, Math.round(days))) };
    return ask(
      getClient,
      client => client.rpc('get_community_insights_v2', wish),
      unavailable,
      (row: InsightsRow | null) => row && readInsights(row),
    );
  },
});

export type InsightsService = ReturnType<typeof createInsightsService>;

export const insightsService: InsightsService = createInsightsService(serviceBackend);

const readInsights = (row: InsightsRow): CommunityInsights => ({
  generatedAt: row.generated_at,
  windowDays: row.window_days,
  memberCount: row.member_count,
  newMembers: row.new_members,
  activeMembers: row.active_members,
  messagesTotal: row.messages_total,
  activeChannels: row.active_channels,
  messagesByChannel: (row.messages_by_channel ?? []).map(one => ({
    id: one.channel_id,
    name: one.channel_name,
    count: one.message_count,
  })),
  voiceSessions: row.voice_sessions,
  voiceParticipantMinutes: row.voice_participant_minutes,
  voicePeakConcurrent: row.voice_peak_concurrent,
  openReports: row.open_reports,
  reportsTotal: row.reports_total,
});

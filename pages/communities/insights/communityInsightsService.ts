import { ask } from '#core/backend/ask.ts';
import { firstRow } from '#core/backend/firstRow.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/** How a community has been doing lately, in numbers: nobody is named. */
export interface CommunityInsightsSnapshot {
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

/** Backends leave out what they don't count. */
type InsightsRow = Partial<{
  generated_at: string;
  window_days: number;
  member_count: number;
  new_members: number;
  active_members: number;
  messages_total: number;
  active_channels: number;
  /** Null where nobody has written anything. */
  messages_by_channel: readonly { channel_id: string; channel_name: string; message_count?: number }[] | null;
  voice_sessions: number;
  voice_participant_minutes: number;
  voice_peak_concurrent: number;
  open_reports: number;
  reports_total: number;
}>;

const usualWindow = 30;
const refusals = {
  read: failure('INSIGHTS_FAILED', 'Community insights could not be loaded.'),
  invalid: failure('INSIGHTS_INVALID', 'Community insights returned an invalid response.'),
};

export const createCommunityInsightsService = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  /** For those who manage the community: the last days, 90 at most. */
  async getSnapshot(communityId: string, days = usualWindow): Promise<ServiceResult<CommunityInsightsSnapshot>> {
    const wish = { target_community_id: communityId, window_days: Math.min(90, Math.max(1, Math.round(days))) };
    const answer = await ask(getClient, client => client.rpc('get_community_insights_v2', wish), refusals.read);
    if (!answer.ok) return answer;
    const row = firstRow(answer.data as InsightsRow | readonly InsightsRow[] | null);
    return row ? { ok: true, data: readInsights(row) } : refusals.invalid;
  },
});

export type CommunityInsightsService = ReturnType<typeof createCommunityInsightsService>;

export const communityInsightsService: CommunityInsightsService = createCommunityInsightsService(serviceBackend);

const readInsights = (row: InsightsRow): CommunityInsightsSnapshot => ({
  generatedAt: row.generated_at ?? new Date().toISOString(),
  windowDays: count(row.window_days) || usualWindow,
  memberCount: count(row.member_count),
  newMembers: count(row.new_members),
  activeMembers: count(row.active_members),
  messagesTotal: count(row.messages_total),
  activeChannels: count(row.active_channels),
  // Without a number nobody can say where more is written.
  messagesByChannel: (row.messages_by_channel ?? [])
    .filter(one => one.message_count !== undefined)
    .map(one => ({ id: one.channel_id, name: one.channel_name, count: count(one.message_count) }))
    .sort((one, other) => other.count - one.count),
  voiceSessions: count(row.voice_sessions),
  voiceParticipantMinutes: count(row.voice_participant_minutes),
  voicePeakConcurrent: count(row.voice_peak_concurrent),
  openReports: count(row.open_reports),
  reportsTotal: count(row.reports_total),
});

/** Large numbers arrive as text from some databases. */
const count = (value: number | string | undefined): number => Number(value) || 0;

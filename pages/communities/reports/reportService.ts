import { isRateLimitError } from '#account/auth/rateLimitError.ts';
import { noBackend, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { ReportTarget } from '../menus/menuServices.ts';
import { cleanReportText } from './cleanReportText.ts';

export const reportReasons = ['spam', 'harassment', 'unsafe_content', 'impersonation', 'copyright', 'other'] as const;
export type ReportReason = (typeof reportReasons)[number];

export type ReportStatus = 'open' | 'reviewed' | 'dismissed' | 'action_taken';
export type ReportDecision = Exclude<ReportStatus, 'open'>;

/** The last two are final. */
const decisions: Readonly<Record<ReportStatus, readonly ReportDecision[]>> = {
  open: ['reviewed', 'dismissed', 'action_taken'],
  reviewed: ['dismissed', 'action_taken'],
  dismissed: [],
  action_taken: [],
};

export const canDecide = (from: ReportStatus, to: ReportDecision): boolean => decisions[from]?.includes(to) ?? false;

interface NewReport extends Pick<ReportTarget, 'communityId' | 'targetType' | 'targetId'> {
  readonly reason: ReportReason;
  readonly description: string;
}

export interface SafetyReport extends NewReport {
  readonly id: string;
  readonly conversationId?: string;
  readonly evidenceExcerpt?: string;
  readonly status: ReportStatus;
  readonly createdAt: string;
}

interface ReportRow {
  id: string;
  community_id: string;
  conversation_id: string | null;
  target_type: SafetyReport['targetType'];
  target_id: string;
  reason: ReportReason;
  description: string | null;
  evidence_excerpt: string | null;
  status: ReportStatus;
  created_at: string;
}

export const longestDescription = 1000;
const longestExcerpt = 280;
const describe = (text: string | null) =>
  cleanReportText(text ?? '').slice(0, longestDescription) || 'No additional details provided.';

/** Reports go to the moderators of the community that they are about. */
export function createReportService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  return {
    async submitReport({ communityId, targetType, targetId, reason, description }: NewReport): Promise<ServiceResult> {
      if (!targetId || !communityId) {
        return failure('VALIDATION_ERROR', 'Report could not be submitted without an authorized content context.');
      }
      const client = getClient();
      if (!client) return noBackend();
      const { data, error } = await client.rpc('submit_safety_report', {
        report_target_type: targetType,
        report_target_id: targetId,
        report_reason: reason,
        report_description: describe(description),
        report_community_id: communityId,
        report_conversation_id: null,
      });
      if (isRateLimitError(error)) {
        return failure('RATE_LIMITED', 'Too many reports were submitted. Please wait before trying again.');
      }
      if (error || !data) return failure('REPORT_FAILED', 'Corvela could not submit this report. Please try again.');
      return { ok: true, data: undefined };
    },

    /** For moderators: the newest first. */
    async listCommunityReports(communityId: string): Promise<ServiceResult<readonly SafetyReport[]>> {
      const client = getClient();
      if (!client) return noBackend();
      const { data, error } = await client.rpc('list_community_report_queue', { target_community_id: communityId });
      if (error) return failure('REPORT_QUEUE_FAILED', 'Corvela could not load the moderation queue.');
      return { ok: true, data: ((data ?? []) as ReportRow[]).map(toReport) };
    },

    async updateReportStatus(
      reportId: string,
      status: ReportDecision,
      reason: string,
    ): Promise<ServiceResult<SafetyReport>> {
      const client = getClient();
      if (!client) return noBackend();
      const { data, error } = await client.rpc('review_community_report', {
        target_report_id: reportId,
        next_status: status,
        review_reason: reason.trim(),
      });
      const [row] = (data ?? []) as ReportRow[];
      return error || !row
        ? failure('REPORT_REVIEW_FAILED', 'Corvela could not update this report.')
        : { ok: true, data: toReport(row) };
    },
  };
}

export const reportService = createReportService(serviceBackend);

const toReport = (row: ReportRow): SafetyReport => ({
  id: row.id,
  communityId: row.community_id,
  ...(row.conversation_id && { conversationId: row.conversation_id }),
  targetType: row.target_type,
  targetId: row.target_id,
  reason: row.reason,
  description: describe(row.description),
  ...(row.evidence_excerpt && { evidenceExcerpt: cleanReportText(row.evidence_excerpt).slice(0, longestExcerpt) }),
  status: row.status,
  createdAt: row.created_at,
});

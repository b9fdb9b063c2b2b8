import { redactText } from '../audit/redactText.ts';
import type { ReportTarget } from '../menus/menuServices.ts';

export const reportReasons = ['spam', 'harassment', 'unsafe_content', 'impersonation', 'copyright', 'other'] as const;
export type SafetyReportReason = (typeof reportReasons)[number];

export type SafetyReportStatus = 'open' | 'reviewed' | 'dismissed' | 'action_taken';
export type ReportDecision = Exclude<SafetyReportStatus, 'open'>;

export interface NewReport extends Pick<ReportTarget, 'communityId' | 'conversationId' | 'targetType' | 'targetId'> {
  readonly reason: SafetyReportReason;
  readonly description: string;
}

/** What somebody has told the moderators of a community. */
export interface SafetyReport extends NewReport {
  readonly id: string;
  readonly communityId: string;
  /** Said in private: moderators learn that there was something, and neither read nor decide it. */
  readonly isPrivate: boolean;
  /** Of what somebody has written or spoken. */
  readonly authorId?: string;
  /** What it said when it was reported. */
  readonly evidenceExcerpt?: string;
  readonly status: SafetyReportStatus;
  readonly createdAt: string;
}

/** The last two are final. */
const REPORT_STATUS_TRANSITIONS: Readonly<Record<SafetyReportStatus, readonly ReportDecision[]>> = {
  open: ['reviewed', 'dismissed', 'action_taken'],
  reviewed: ['dismissed', 'action_taken'],
  dismissed: [],
  action_taken: [],
};

export const canTransitionReportStatus = (from: SafetyReportStatus, to: ReportDecision): boolean =>
  REPORT_STATUS_TRANSITIONS[from].includes(to);

/** Whether somebody has to decide it here. */
export const isWaiting = ({ status, isPrivate }: SafetyReport): boolean => status === 'open' && !isPrivate;

/** Whom it is about, if that is known. */
export const findReported = ({ targetType, targetId, authorId }: SafetyReport): string | undefined =>
  targetType === 'user' ? targetId : authorId;

/** Of the reason that moderators give for what they decide. */
export const shortestReviewReason = 3;
export const longestReviewReason = 500;

export interface ReportRecord {
  id: string;
  community_id: string;
  conversation_id: string | null;
  target_type: SafetyReport['targetType'];
  target_id: string | null;
  reason: SafetyReportReason | null;
  description: string | null;
  evidence_excerpt: string | null;
  status: SafetyReportStatus;
  created_at: string;
}

export const longestReportDescription = 1000;
/** Of what somebody reports. */
export const longestExcerpt = 280;

/** Stored where somebody gave no details, as a report has to have some. Nobody needs to read it. */
export const noDetails = 'No additional details provided.';

export const describeReport = (text: string | null) => redactText(text ?? '', longestReportDescription) || noDetails;

/** What somebody wrote about what they report. */
export const findDetails = ({ description }: SafetyReport): string | undefined =>
  description === noDetails ? undefined : description;

export const toSafetyReport = (row: ReportRecord): SafetyReport => ({
  id: row.id,
  communityId: row.community_id,
  targetType: row.target_type,
  isPrivate: row.conversation_id !== null || row.target_type === 'direct_message',
  targetId: row.target_id ?? '',
  reason: row.reason ?? 'other',
  description: describeReport(row.description),
  ...(row.evidence_excerpt && { evidenceExcerpt: redactText(row.evidence_excerpt, longestExcerpt) }),
  status: row.status,
  createdAt: row.created_at,
});

import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { type PlainResult, refusal } from '#core/values/plainResult.ts';

/** Says that somebody or something has been verified, and for what. */
export interface VerificationBadge {
  readonly id: string;
  readonly subjectType: string;
  readonly subjectId: string;
  readonly kind: string;
  readonly label: string;
  /** What it doesn't say. */
  readonly scopeNote: string;
  readonly grantedAt: string;
  readonly revokedAt: string | null;
}

interface BadgeRow {
  id: string;
  subject_type: string;
  subject_id: string;
  badge_kind: string;
  label: string;
  scope_note: string;
  granted_at: string;
  revoked_at: string | null;
}

interface BadgeGrant extends Pick<VerificationBadge, 'subjectType' | 'subjectId' | 'kind' | 'label' | 'scopeNote'> {
  readonly reason: string;
}

/** The backend decides who may grant and revoke. */
export function createVerificationBadgeService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  async function call<Data>(
    procedure: string,
    args: Record<string, unknown>,
    texts: { absent: string; failed: string },
  ): Promise<PlainResult<Data | null>> {
    const client = getClient();
    if (!client) return refusal(texts.absent);
    const { data, error } = await client.rpc(procedure, args);
    return error ? refusal(texts.failed) : { ok: true, data: data as Data | null };
  }

  async function list(
    procedure: string,
    args: Record<string, unknown>,
    texts: { absent: string; failed: string },
  ): Promise<PlainResult<readonly VerificationBadge[]>> {
    const answer = await call<BadgeRow[]>(procedure, args, texts);
    return answer.ok ? { ok: true, data: (answer.data ?? []).map(toBadge) } : answer;
  }

  const absent = 'Verification administration is unavailable.';
  return {
    /** Those that hold. */
    listForSubject: (subjectType: string, subjectId: string) =>
      list(
        'list_active_verification_badges',
        { target_subject_type: subjectType, target_subject_id: subjectId },
        { absent: 'Verification markers are unavailable.', failed: 'Corvela could not load verification markers.' },
      ),
    listAdminRecent: () =>
      list(
        'list_recent_verification_badges',
        { result_limit: 100 },
        { absent, failed: 'Corvela could not load verification administration.' },
      ),
    async grant(badge: BadgeGrant): Promise<PlainResult<VerificationBadge>> {
      const failed = 'Corvela could not grant this marker.';
      const args = {
        target_subject_type: badge.subjectType,
        target_subject_id: badge.subjectId,
        target_badge_kind: badge.kind,
        target_label: badge.label,
        target_scope_note: badge.scopeNote,
        grant_reason: badge.reason,
      };
      const answer = await list('grant_verification_badge', args, { absent, failed });
      if (!answer.ok) return answer;
      const [granted] = answer.data;
      return granted ? { ok: true, data: granted } : refusal(failed);
    },
    revoke: (badgeId: string, reason: string) =>
      call<unknown>(
        'revoke_verification_badge',
        { target_badge_id: badgeId, revoke_reason: reason },
        { absent, failed: 'Corvela could not revoke this marker.' },
      ),
  };
}

export const verificationBadgeService = createVerificationBadgeService(serviceBackend);

const toBadge = (row: BadgeRow): VerificationBadge => ({
  id: row.id,
  subjectType: row.subject_type,
  subjectId: row.subject_id,
  kind: row.badge_kind,
  label: row.label,
  scopeNote: row.scope_note,
  grantedAt: row.granted_at,
  revokedAt: row.revoked_at,
});

import { noBackend, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { reportedFailure } from '../backend/reportedFailure.ts';
import { type AuditAction, type AuditLogEntry, normalizeAuditEntry } from './auditEntry.ts';

interface AuditRow {
  id: string;
  community_id: string;
  actor_id: string | null;
  actor_kind: string;
  action_type: AuditAction;
  target_type: string;
  target_id: string | null;
  reason: string | null;
  created_at: string;
}

const columns = 'id, community_id, actor_id, actor_kind, action_type, target_type, target_id, reason, created_at';
const mostRecords = 5000;

/** What has been done to a community, for those who look after it. */
export const createAuditLogService = ({ getClient, isDemo }: ServiceBackend) => ({
  /** The newest first. */
  async list(communityId: string): Promise<ServiceResult<readonly AuditLogEntry[]>> {
    // Nothing that happens to the demo data is written down.
    if (isDemo) return { ok: true, data: [] };
    const client = getClient();
    if (!client) return noBackend();
    const { data, error } = await client
      .from('audit_log')
      .select(columns)
      .eq('community_id', communityId)
      .order('created_at', { ascending: false })
      .limit(500);
    if (error) return reportedFailure('AUDIT_LOG_FAILED', 'Corvela could not load the audit log.', error);
    return { ok: true, data: (data as AuditRow[]).map(readRow) };
  },

  exportJson(entries: readonly AuditLogEntry[]): string {
    const records = entries.slice(0, mostRecords).map(normalizeAuditEntry);
    const exportedAt = new Date().toISOString();
    return JSON.stringify({ formatVersion: 1, exportedAt, recordCount: records.length, records }, null, 2);
  },
});

export const auditLogService = createAuditLogService(serviceBackend);

const readRow = (row: AuditRow): AuditLogEntry =>
  normalizeAuditEntry({
    id: row.id,
    communityId: row.community_id,
    actorId: row.actor_id ?? (row.actor_kind === 'system' ? 'system' : 'unknown-actor'),
    actionType: row.action_type,
    targetType: row.target_type,
    targetId: row.target_id ?? undefined,
    reason: row.reason ?? undefined,
    createdAt: row.created_at,
  });

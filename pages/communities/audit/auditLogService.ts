import { ask } from '#core/backend/ask.ts';
import { readAllRows } from '#core/backend/bulkReads.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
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
/** Years of an ordinary community. */
const mostEntries = 10_000;
const listFailed = failure('AUDIT_LOG_FAILED', 'Corvela could not load the audit log.');

/** What has been done to a community, for those who look after it. */
export const createAuditLogService = ({ getClient }: ServiceBackend) => ({
  /** The newest first; of one kind of action only if it is given. */
  async list(
    communityId: string,
    { action, most = mostEntries }: { action?: AuditAction; most?: number } = {},
  ): Promise<ServiceResult<readonly AuditLogEntry[]>> {
    return ask(
      getClient,
      client =>
        readAllRows((from, to) => {
          const entries = client.from('audit_log').select<string, AuditRow>(columns).eq('community_id', communityId);
          const wanted = action ? entries.eq('action_type', action) : entries;
          return wanted
            .order('created_at', { ascending: false })
            .order('id')
            .range(from, Math.min(to, most - 1));
        }),
      listFailed,
      rows => rows.map(readRow),
    );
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

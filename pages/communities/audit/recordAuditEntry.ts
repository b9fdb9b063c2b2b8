import type { SupabaseClient } from '@supabase/supabase-js';
import { loggingService } from '#core/logging/loggingService.ts';
import { redactText } from './redactText.ts';

interface AuditEntry {
  communityId: string;
  actionType: 'channel_create' | 'channel_update' | 'channel_delete';
  targetType: 'channel';
  targetId: string;
  reason: string;
}

/** Writes down what somebody has just done in a community. It is done already, so a failure is only logged. */
export async function recordAuditEntry(client: SupabaseClient, entry: AuditEntry): Promise<void> {
  const { error } = await client.rpc('append_community_audit_log', {
    target_community_id: entry.communityId,
    event_action_type: entry.actionType,
    event_target_type: entry.targetType,
    event_target_id: entry.targetId,
    event_reason: redactText(entry.reason, 500) || null,
  });
  if (error) loggingService.logWarn('Audit event could not be recorded', { code: error.code }, 'audit');
}

import { parseDate } from '#core/values/parseDate.ts';
import { redactText } from './redactText.ts';

export const auditActions = [
  'community_update',
  'channel_create',
  'channel_update',
  'channel_delete',
  'role_change',
  'invite_create',
  'invite_accept',
  'invite_revoke',
  'moderation_action',
  'webhook_create',
  'webhook_revoke',
] as const;

export type AuditAction = (typeof auditActions)[number];

/** Something that somebody did to a community. */
export interface AuditLogEntry {
  readonly id: string;
  readonly communityId: string;
  /** Who did it; "system" when nobody did. */
  readonly actorId: string;
  readonly actionType: AuditAction;
  readonly targetType: string;
  readonly targetId?: string | undefined;
  readonly reason?: string | undefined;
  readonly createdAt: string;
}

function sanitizeAuditIdentifier(id: string | null | undefined, fallback: string): string {
  return redactText(id ?? '', 128).replaceAll(/[^\w.:[\]-]+/g, '-') || fallback;
}

export const normalizeAuditEntry = (entry: AuditLogEntry): AuditLogEntry => ({
  id: sanitizeAuditIdentifier(entry.id, 'audit-record'),
  communityId: sanitizeAuditIdentifier(entry.communityId, 'community'),
  actorId: sanitizeAuditIdentifier(entry.actorId, 'unknown-actor'),
  actionType: entry.actionType,
  targetType: redactText(entry.targetType, 80) || 'unknown',
  targetId: entry.targetId ? sanitizeAuditIdentifier(entry.targetId, 'unknown-target') : undefined,
  reason: redactText(entry.reason ?? '', 500) || undefined,
  createdAt: (parseDate(entry.createdAt) ?? new Date(0)).toISOString(),
});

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

/** A role by the name that it had when somebody was given it or lost it. */
export type LoggedRole = Readonly<Record<'id' | 'name', string>>;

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
  /** Which roles a member got and lost, where the backend has written it down. Files that people save go without it. */
  readonly givenRoles?: readonly LoggedRole[] | undefined;
  readonly takenRoles?: readonly LoggedRole[] | undefined;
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

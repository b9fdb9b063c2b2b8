import { cutText } from '#core/values/cutText.ts';
import { parseDate } from '#core/values/parseDate.ts';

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

const hidden = '[REDACTED]';
const credential =
  /((?:password|token|secret|authorization|cookie|api[_-]?key)\s*[:=]\s*)(?:bearer\s+[\w.~+/-]+|[^,;\s]+)/gi;
const bearer = /(bearer\s+)[\w.~+/-]+/gi;

/** A text without control characters and credentials; undefined when nothing is left of it. */
export function sanitizeAuditText(text: string | null | undefined, limit: number): string | undefined {
  const clean = text
    ?.replace(/\p{Cc}+/gu, ' ')
    .replace(credential, `$1${hidden}`)
    .replace(bearer, `$1${hidden}`)
    .trim();
  return clean ? cutText(clean, limit) : undefined;
}

function sanitizeAuditIdentifier(id: string | null | undefined, fallback: string): string {
  const clean = sanitizeAuditText(id, 128)?.replace(/[^\w.:[\]-]+/g, '-');
  return clean?.slice(0, 128) || fallback;
}

export const normalizeAuditEntry = (entry: AuditLogEntry): AuditLogEntry => ({
  id: sanitizeAuditIdentifier(entry.id, 'audit-record'),
  communityId: sanitizeAuditIdentifier(entry.communityId, 'community'),
  actorId: sanitizeAuditIdentifier(entry.actorId, 'unknown-actor'),
  actionType: entry.actionType,
  targetType: sanitizeAuditText(entry.targetType, 80) ?? 'unknown',
  targetId: entry.targetId ? sanitizeAuditIdentifier(entry.targetId, 'unknown-target') : undefined,
  reason: sanitizeAuditText(entry.reason, 500),
  createdAt: (parseDate(entry.createdAt) ?? new Date(0)).toISOString(),
});

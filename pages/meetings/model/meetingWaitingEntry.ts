import { isRecord } from '#core/values/isRecord.ts';
import type { WaitingStatus } from './meetingSessionSnapshot.ts';
import { isMeetingRole, type MeetingRole } from './roles.ts';

const statuses: readonly WaitingStatus[] = ['waiting', 'admitted', 'denied', 'cancelled', 'expired'];

/** A request to be let into a meeting. */
export interface MeetingWaitingEntry {
  readonly id: string;
  readonly userId: string;
  readonly displayName: string;
  readonly requestedRole: MeetingRole;
  readonly status: WaitingStatus;
  readonly requestMessage: string;
  readonly inviteId: string | null;
  readonly requestedAt: string;
  readonly expiresAt: string;
  /** When a host has answered it. */
  readonly resolvedAt: string;
  /** What a host wrote to go with their answer. */
  readonly decisionNote: string | null;
}

/** Procedures name the fields in their own way or like the columns of the table. Undefined for what isn't whole. */
export function readWaitingEntry(reply: unknown): MeetingWaitingEntry | undefined {
  if (!isRecord(reply)) return undefined;
  const read = (name: string, column: string) => {
    const value = reply[name] ?? reply[column];
    return typeof value === 'string' ? value : '';
  };
  const { id } = reply;
  const userId = read('userId', 'user_id');
  const requestedRole = read('requestedRole', 'requested_role');
  const status = statuses.find(word => word === reply.status);
  if (typeof id !== 'string' || !id || !userId || !isMeetingRole(requestedRole) || !status) return undefined;
  return {
    id,
    userId,
    requestedRole,
    status,
    displayName: read('displayName', 'display_name'),
    requestMessage: read('requestMessage', 'request_message'),
    inviteId: read('inviteId', 'invite_id') || null,
    requestedAt: read('requestedAt', 'requested_at'),
    expiresAt: read('expiresAt', 'expires_at'),
    resolvedAt: read('resolvedAt', 'resolved_at'),
    decisionNote: read('decisionNote', 'decision_note') || null,
  };
}

import { isRecord } from '#core/values/isRecord.ts';
import type { MeetingTime } from '../chat/meetingChatService.ts';
import type { MeetingRoomMode } from '../model/joinRequest.ts';
import { isMeetingRole, type MeetingRole } from '../model/roles.ts';

const statuses = ['upcoming', 'live', 'ended', 'failed'] as const;
const finalStates = ['left', 'removed', 'disconnected', 'ended'] as const;

/** A meeting that was, is or will be. */
export interface MeetingHistoryItem {
  readonly roomId: string;
  readonly sessionId: string | null;
  readonly communityId: string;
  /** The room's own. */
  readonly channelId: string | null;
  readonly title: string;
  readonly mode: MeetingRoomMode;
  readonly status: (typeof statuses)[number];
  /** When it will begin, or did. */
  readonly startsAt: string | null;
  /** Undefined while it isn't over. */
  readonly time: MeetingTime | undefined;
  /** Null while it isn't over. */
  readonly durationSeconds: number | null;
  readonly hostUserId: string;
  readonly hostName: string;
  readonly attendanceCount: number;
  /** What was written can still be read. */
  readonly hasChat: boolean;
  readonly captionsUsed: boolean;
  /** How it ended is known, and not only assumed. */
  readonly isVerified: boolean;
}

export interface MeetingAttendanceEntry {
  readonly userId: string | null;
  readonly displayName: string;
  readonly role: MeetingRole;
  readonly durationSeconds: number | null;
  /** How often they were away for a moment. */
  readonly reconnectCount: number;
  readonly finalState: (typeof finalStates)[number];
}

export interface MeetingHistoryPage {
  /** What is planned first, then the latest. */
  readonly items: readonly MeetingHistoryItem[];
  /** Without it people read only about themselves who was there. */
  readonly canViewAttendance: boolean;
}

const longestName = 120;
const readText = (value: unknown) => (typeof value === 'string' && value ? value : undefined);
const readNumber = (value: unknown) => Math.max(0, Number(value) || 0);
const readLength = (value: unknown) => (value === null || value === undefined ? null : readNumber(value));

function readHistoryItem(reply: unknown): MeetingHistoryItem | undefined {
  if (!isRecord(reply)) return undefined;
  const [roomId, communityId, hostUserId] = [reply.roomId, reply.communityId, reply.hostUserId].map(readText);
  const title = readText(reply.title)?.slice(0, longestName);
  const status = statuses.find(word => word === reply.status);
  const [from, until] = [reply.startedAt, reply.endedAt].map(readText);
  const mode = (['voice', 'meeting', 'stage'] as const).find(word => word === reply.mode);
  if (!roomId || !communityId || !hostUserId || !title || !status || !mode) return undefined;
  return {
    roomId,
    communityId,
    hostUserId,
    title,
    status,
    mode,
    sessionId: readText(reply.sessionId) ?? null,
    startsAt: readText(reply.scheduledFor) ?? readText(reply.startedAt) ?? readText(reply.endedAt) ?? null,
    time: from && until ? { from, until } : undefined,
    durationSeconds: readLength(reply.durationSeconds),
    hostName: readText(reply.hostName)?.slice(0, longestName) ?? 'Corvela host',
    attendanceCount: readNumber(reply.attendanceCount),
    hasChat: reply.hasDurableChat === true,
    captionsUsed: reply.captionsUsed === true,
    isVerified: reply.outcomeVerified === true,
    channelId: readText(reply.channelId) ?? null,
  };
}

export function readHistory(reply: unknown): MeetingHistoryPage {
  const { items, upcoming, canViewAttendance } = isRecord(reply) ? reply : {};
  const read = (all: unknown) =>
    (Array.isArray(all) ? all : []).map(readHistoryItem).filter(item => item !== undefined);
  return { items: [...read(upcoming), ...read(items)], canViewAttendance: canViewAttendance === true };
}

export function readAttendance(reply: unknown): MeetingAttendanceEntry | undefined {
  if (!isRecord(reply)) return undefined;
  const { role, joinedAt, userId, displayName, durationSeconds } = reply;
  const finalState = finalStates.find(word => word === reply.finalState);
  if (!isMeetingRole(role) || !readText(joinedAt) || !finalState) return undefined;
  return {
    role,
    finalState,
    userId: readText(userId) ?? null,
    displayName: readText(displayName)?.slice(0, longestName) ?? 'Guest participant',
    durationSeconds: readLength(durationSeconds),
    reconnectCount: readNumber(reply.reconnectCount),
  };
}

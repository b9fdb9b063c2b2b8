import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type MeetingAttendanceEntry, type MeetingHistoryPage, readAttendance, readHistory } from './meetingHistory.ts';

export type HistoryScope = 'community' | 'mine';

const refusals = {
  list: failure('MEETING_HISTORY_LOAD_FAILED', 'Corvela could not load permission-safe meeting history.'),
  attendance: failure('MEETING_ATTENDANCE_LOAD_FAILED', 'You do not have permission to view this attendance list.'),
};
const mostItems = 50;

/** Which meetings a community held, and who was there. Each person learns what their role lets them know. */
const createMeetingHistoryService = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  list(communityId: string, scope: HistoryScope = 'community', limit = 20): Promise<ServiceResult<MeetingHistoryPage>> {
    const query = {
      target_community_id: communityId,
      target_scope: scope,
      result_limit: Math.min(mostItems, Math.max(1, limit)),
    };
    return ask(getClient, client => client.rpc('get_meeting_history', query), refusals.list, readHistory);
  },

  attendance: (sessionId: string): Promise<ServiceResult<readonly MeetingAttendanceEntry[]>> =>
    ask(
      getClient,
      client => client.rpc('get_meeting_attendance_history', { target_session_id: sessionId }),
      refusals.attendance,
      (reply: unknown) =>
        isRecord(reply) && Array.isArray(reply.items)
          ? reply.items.map(readAttendance).filter(person => person !== undefined)
          : [],
    ),
});

export const meetingHistoryService = createMeetingHistoryService(serviceBackend);

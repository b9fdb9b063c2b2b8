import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/** Where the people of a meeting write to each other: a channel of the community, which keeps it. */
export interface MeetingChatPlace {
  readonly communityId: string;
  readonly channelId: string;
}

const refused = failure('MEETING_CHAT_ACCESS_FAILED', 'Corvela could not open this meeting chat.');

function createMeetingChatService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  return {
    /** Refused as `MEETING_CHAT_CONTEXT_MISSING` for a room without a chat, and for whoever may not read there. */
    resolve: (roomId: string, sessionId?: string): Promise<ServiceResult<MeetingChatPlace>> =>
      ask(
        getClient,
        client =>
          client.rpc('get_meeting_chat_context', { target_room_id: roomId, target_session_id: sessionId ?? null }),
        refused,
        (context: MeetingChatPlace | null) => context,
      ),
  };
}

export const meetingChatService = createMeetingChatService(serviceBackend);

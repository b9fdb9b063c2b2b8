import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/** Where the people of a meeting write to each other: a channel of the community, which keeps it. */
export interface MeetingChatPlace {
  readonly communityId: string;
  readonly channelId: string;
  readonly roomId: string;
  readonly sessionId: string | null;
  readonly canWrite: boolean;
  /** Reads and writes beside the meeting, and knows nothing else of the community. */
  readonly isGuest: boolean;
}

const refused = failure('MEETING_CHAT_ACCESS_FAILED', 'Corvela could not open this meeting chat.');

const isName = (value: unknown): value is string => typeof value === 'string' && value !== '';

function readPlace(reply: unknown): MeetingChatPlace | undefined {
  if (!isRecord(reply)) return undefined;
  const { communityId, channelId, roomId, sessionId } = reply;
  if (!isName(communityId) || !isName(channelId) || !isName(roomId)) return undefined;
  return {
    communityId,
    channelId,
    roomId,
    sessionId: isName(sessionId) ? sessionId : null,
    canWrite: reply.canWrite === true,
    isGuest: reply.isGuest === true,
  };
}

export function createMeetingChatService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  return {
    /** Refused as `MEETING_CHAT_CONTEXT_MISSING` for a room without a chat, and for whoever may not read there. */
    resolve: (roomId: string, sessionId?: string): Promise<ServiceResult<MeetingChatPlace>> =>
      ask(
        getClient,
        client =>
          client.rpc('get_meeting_chat_context', { target_room_id: roomId, target_session_id: sessionId ?? null }),
        refused,
        readPlace,
      ),

    /** Tells of each change to what is written there. Answers the function that ends it. */
    follow({ channelId }: MeetingChatPlace, onNews: () => void): () => void {
      const client = getClient();
      if (!client) return () => {};
      const written = {
        event: '*',
        schema: 'public',
        table: 'messages',
        filter: `channel_id=eq.${channelId}`,
      } as const;
      return uniqueRealtimeSubscription(
        client,
        'meeting-chat',
        channelId,
        channel => void channel.on('postgres_changes', written, onNews),
        { onJoined: onNews },
      );
    },
  };
}

export const meetingChatService = createMeetingChatService(serviceBackend);
